/**
 * Configures the marketing SDK. It starts in native code, before the app's JavaScript, because push messages also
 * arrive while the app is closed.
 */
import { copyFile, mkdir } from 'node:fs/promises';
import path from 'node:path';
import {
  AndroidConfig,
  type ConfigPlugin,
  withAppBuildGradle,
  withAppDelegate,
  withDangerousMod,
  withInfoPlist,
  withMainApplication,
  withPlugins,
  XML,
} from 'expo/config-plugins';
import { addCode } from './nativeCode';
import { withIosPushes } from './pushes';

interface MarketingAccount {
  key: string;
  dataCentre: number;
  /** Path of the icon for push messages, relative to the project. Without an icon, Android shows no push messages. */
  icon: string;
}

const withAndroidAccount: ConfigPlugin<MarketingAccount> = (config, { key, dataCentre, icon }) =>
  withDangerousMod(config, [
    'android',
    async (mod) => {
      const { projectRoot } = mod.modRequest;
      const resources = await AndroidConfig.Paths.getResourceFolderAsync(projectRoot);
      const pictures = path.join(resources, 'drawable-xxxhdpi');
      await mkdir(pictures, { recursive: true });
      await copyFile(path.join(projectRoot, icon), path.join(pictures, 'notification.png'));

      const value = (name: string, text: string) => ({ $: { name: `com_moengage_${name}` }, _: text });
      await XML.writeXMLAsync({
        path: path.join(resources, 'values/moengage.xml'),
        xml: {
          resources: {
            string: value('core_workspace_id', key),
            integer: value('core_data_center', String(dataCentre)),
            drawable: value('push_notification_small_icon', '@drawable/notification'),
            bool: [
              value('core_file_based_initialisation_enabled', 'true'),
              value('fcm_registration_enabled', 'true'),
            ],
          },
        },
      });
      return mod;
    },
  ]);

const withAndroidStart: ConfigPlugin = (config) =>
  withMainApplication(config, (file) =>
    addCode(
      file,
      { tag: 'marketing', anchor: /super\.onCreate\(\)/, offset: 1 },
      '    com.moengage.react.MoEInitializer.initializeDefaultInstance(this)',
    ),
  );

/** Adds the libraries that the SDK needs, in the versions that it supports. It doesn't add them itself. */
const withAndroidLibraries: ConfigPlugin = (config) =>
  withAppBuildGradle(config, (file) =>
    addCode(
      file,
      { tag: 'marketing', anchor: /^dependencies \{/, offset: 1 },
      `    implementation(platform("com.moengage:plugin-base-bom:3.1.0"))
    implementation("androidx.lifecycle:lifecycle-process:2.8.7")`,
    ),
  );

const withIosAccount: ConfigPlugin<MarketingAccount> = (config, { key, dataCentre }) =>
  withInfoPlist(config, (file) => {
    file.modResults.MoEngage = {
      WorkspaceId: key,
      DataCenter: dataCentre,
      // The SDK looks for the word DEBUG in this text.
      IsTestEnvironment: '$(GCC_PREPROCESSOR_DEFINITIONS)',
    };
    // Otherwise, the SDK and Firebase would both replace methods of the app delegate, and one might miss taps on
    // messages.
    file.modResults.MoEngageAppDelegateProxyEnabled = false;
    // Otherwise, the SDK would count each link twice, because the scene delegate passes links on to the app delegate.
    file.modResults.MoEngageSceneDelegateProxyEnabled = false;
    return file;
  });

/**
 * Handles push messages. Once the app has started, Firebase takes the place of this delegate, and passes everything on
 * to it.
 */
const IOS_PUSHES = `import MoEngageSDK
import UserNotifications

extension AppDelegate: UNUserNotificationCenterDelegate {
  // Shows the message even if the app is open.
  func userNotificationCenter(
    _ center: UNUserNotificationCenter,
    willPresent notification: UNNotification,
    withCompletionHandler completionHandler: @escaping (UNNotificationPresentationOptions) -> Void
  ) {
    MoEngageSDKMessaging.sharedInstance.userNotificationCenter(center, willPresent: notification)
    completionHandler([.banner, .list, .sound, .badge])
  }

  func userNotificationCenter(
    _ center: UNUserNotificationCenter,
    didReceive response: UNNotificationResponse,
    withCompletionHandler completionHandler: @escaping () -> Void
  ) {
    MoEngageSDKMessaging.sharedInstance.userNotificationCenter(center, didReceive: response)
    completionHandler()
  }
}`;

const IOS_PUSH_REGISTRATION = `  public override func application(
    _ application: UIApplication,
    didRegisterForRemoteNotificationsWithDeviceToken deviceToken: Data
  ) {
    MoEngageSDKMessaging.sharedInstance.setPushToken(deviceToken)
    super.application(application, didRegisterForRemoteNotificationsWithDeviceToken: deviceToken)
  }

  public override func application(
    _ application: UIApplication,
    didFailToRegisterForRemoteNotificationsWithError error: Error
  ) {
    MoEngageSDKMessaging.sharedInstance.didFailToRegisterForPush()
    super.application(application, didFailToRegisterForRemoteNotificationsWithError: error)
  }

  // Silent push messages only arrive here.
  public override func application(
    _ application: UIApplication,
    didReceiveRemoteNotification userInfo: [AnyHashable: Any],
    fetchCompletionHandler completionHandler: @escaping (UIBackgroundFetchResult) -> Void
  ) {
    MoEngageSDKMessaging.sharedInstance.didReceieveNotification(inApplication: application, withInfo: userInfo)
    super.application(
      application, didReceiveRemoteNotification: userInfo, fetchCompletionHandler: completionHandler)
  }`;

const IOS_START = `    UNUserNotificationCenter.current().delegate = self
    MoEngage.sharedInstance.initializeDefaultInstance()`;

/** Code for the app delegate. Each part is added above (0) or below (1) the line that matches the expression. */
const IOS_CODE: readonly [tag: string, anchor: RegExp, offset: 0 | 1, code: string][] = [
  ['marketing pushes', /^import ReactAppDependencyProvider$/, 1, IOS_PUSHES],
  ['marketing delivery', /^class AppDelegate/, 1, IOS_PUSH_REGISTRATION],
  ['marketing start', /factory\.startReactNative\(/, 0, IOS_START],
  [
    'marketing links',
    /return super\.application\(app, open/,
    0,
    '    MoEngageSDKAnalytics.sharedInstance.processURL(url)',
  ],
  [
    'marketing web links',
    /let result = RCTLinkingManager\.application\(application, continue/,
    0,
    '    if let link = userActivity.webpageURL { MoEngageSDKAnalytics.sharedInstance.processURL(link) }',
  ],
];

const withIosDelegate: ConfigPlugin = (config) =>
  withAppDelegate(config, (file) =>
    IOS_CODE.reduce(
      (changed, [tag, anchor, offset, code]) => addCode(changed, { tag, anchor, offset }, code),
      file,
    ),
  );

const withMarketing: ConfigPlugin<MarketingAccount> = (config, account) =>
  withPlugins(config, [
    withIosPushes,
    [withAndroidAccount, account],
    withAndroidStart,
    withAndroidLibraries,
    [withIosAccount, account],
    withIosDelegate,
  ]);

export default withMarketing;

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
import { addCode, type CodePosition } from './nativeCode';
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
      const imageFolder = path.join(resources, 'drawable-xxxhdpi');
      await mkdir(imageFolder, { recursive: true });
      await copyFile(path.join(projectRoot, icon), path.join(imageFolder, 'notification.png'));

      const createElement = (name: string, text: string) => ({
        $: { name: `com_moengage_${name}` },
        _: text,
      });
      await XML.writeXMLAsync({
        path: path.join(resources, 'values/moengage.xml'),
        xml: {
          resources: {
            string: createElement('core_workspace_id', key),
            integer: createElement('core_data_center', String(dataCentre)),
            drawable: createElement('push_notification_small_icon', '@drawable/notification'),
            bool: [
              createElement('core_file_based_initialisation_enabled', 'true'),
              createElement('fcm_registration_enabled', 'true'),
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
      { tag: 'marketing', below: /super\.onCreate\(\)/ },
      '    com.moengage.react.MoEInitializer.initializeDefaultInstance(this)',
    ),
  );

/** Adds the libraries that the SDK needs but doesn't add itself, in the versions that it supports. */
const withAndroidLibraries: ConfigPlugin = (config) =>
  withAppBuildGradle(config, (file) =>
    addCode(
      file,
      { tag: 'marketing', below: /^dependencies \{/ },
      `    implementation(platform("com.moengage:plugin-base-bom:3.1.0"))
    implementation("androidx.lifecycle:lifecycle-process:2.8.7")`,
    ),
  );

const withIosAccount: ConfigPlugin<MarketingAccount> = (config, { key, dataCentre }) =>
  withInfoPlist(config, (file) => {
    file.modResults.MoEngage = {
      WorkspaceId: key,
      DataCenter: dataCentre,
      // The SDK looks for the word DEBUG in this text, which only a debug build contains.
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
 * Handles push messages. Once the app has started, Firebase receives them first, and passes them on to these functions.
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

const APP_DELEGATE_CODE: readonly (CodePosition & { code: string })[] = [
  { tag: 'marketing pushes', below: /^import ReactAppDependencyProvider$/, code: IOS_PUSHES },
  { tag: 'marketing delivery', below: /^class AppDelegate/, code: IOS_PUSH_REGISTRATION },
  { tag: 'marketing start', above: /factory\.startReactNative\(/, code: IOS_START },
  {
    tag: 'marketing links',
    above: /return super\.application\(app, open/,
    code: '    MoEngageSDKAnalytics.sharedInstance.processURL(url)',
  },
  {
    tag: 'marketing web links',
    above: /let result = RCTLinkingManager\.application\(application, continue/,
    code: '    if let link = userActivity.webpageURL { MoEngageSDKAnalytics.sharedInstance.processURL(link) }',
  },
];

const withAppDelegateCode: ConfigPlugin = (config) =>
  withAppDelegate(config, (file) => {
    for (const { code, ...position } of APP_DELEGATE_CODE) addCode(file, position, code);
    return file;
  });

const withMarketing: ConfigPlugin<MarketingAccount> = (config, account) =>
  withPlugins(config, [
    withIosPushes,
    [withAndroidAccount, account],
    withAndroidStart,
    withAndroidLibraries,
    [withIosAccount, account],
    withAppDelegateCode,
  ]);

export default withMarketing;

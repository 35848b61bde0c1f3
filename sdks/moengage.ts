/** The marketing SDK starts in the phone's own code, before the app's: pushes also come while the app is closed. */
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
  /** Its path begins at the project's folder. Without one, Android shows no push. */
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

/** What the SDK needs and leaves to the app to name, in the versions that it is made for. */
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
      // A test is what has DEBUG in it.
      IsTestEnvironment: '$(GCC_PREPROCESSOR_DEFINITIONS)',
    };
    // Else it puts its own code in the place of the app delegate's, as Firebase does, and one may miss a tap.
    file.modResults.MoEngageAppDelegateProxyEnabled = false;
    // The scene's delegate hands each link on to the app's: it would be heard twice.
    file.modResults.MoEngageSceneDelegateProxyEnabled = false;
    return file;
  });

/** Once the app has started, Firebase's messaging stands in the delegate's place and hands on to it what it hears. */
const IOS_PUSHES = `import MoEngageSDK
import UserNotifications

extension AppDelegate: UNUserNotificationCenterDelegate {
  // Shown while the app is open too.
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

  // Those that show nothing come this way only.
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

/** Each with the line that it stands above or below. */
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

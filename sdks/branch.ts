/**
 * Makes the link service's SDK for iOS wait until the app listens for links. Otherwise, the link that has started the
 * app would be lost.
 */
import { writeFile } from 'node:fs/promises';
import path from 'node:path';
import { type ConfigPlugin, IOSConfig, withXcodeProject } from 'expo/config-plugins';

const withDeferredStart: ConfigPlugin = (config) =>
  withXcodeProject(config, async (file) => {
    const { platformProjectRoot, projectName: groupName = '' } = file.modRequest;
    const filepath = `${groupName}/branch.json`;
    await writeFile(path.join(platformProjectRoot, filepath), '{ "deferInitForPluginRuntime": true }\n');
    const project = file.modResults;
    if (!project.hasFile(filepath)) {
      IOSConfig.XcodeUtils.addResourceFileToGroup({ filepath, groupName, project, isBuildFile: true });
    }
    return file;
  });

export default withDeferredStart;

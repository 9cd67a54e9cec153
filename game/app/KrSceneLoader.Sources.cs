using System.Collections;

namespace Kr;

// Whoever works on the game fetches its newest content from a build server, or from a public one.
public sealed partial class KrSceneLoader
{
    private static bool HasDevelopmentSources => BuildServers.Length + PublicServers.Length > 0;

    /// <summary>Folders on web servers, in the order in which they are tried.</summary>
    private static string[] BuildServers => Sources("builds");

    private static string[] PublicServers => Sources("public");

    /// <summary>Tries the download itself: it is done although the content is there, under this name, and thrown away.</summary>
    private static string TestFile =>
        LaunchOptions.Current.IsDevelopmentBuild ? Path.GetFileName(ServiceSettings.Get("content", "test")) : "";

    private static bool IsTest => TestFile.Length > 0;

    private static string FileName => IsTest ? TestFile : KrAndroidExpansionFile.MainExpansionFileName;

    private static string[] Sources(string key) => !LaunchOptions.Current.IsDevelopmentBuild ? []
        : ServiceSettings.Get("content", key).Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    /// <summary>Finds which servers have the content. Where both kinds do, the developer chooses.</summary>
    /// <param name="callback">Told the address of the file; an empty one when there is none, or none was chosen.</param>
    private static IEnumerator CheckObbAvailability(Action<string> callback)
    {
        string local = "", remote = "";
        yield return FindFirst(BuildServers, found => local = found);
        yield return FindFirst(PublicServers, found => remote = found);
        Log.Info($"[SceneLoader] Result CheckObbAvailability - Local: {local} | Remote: {remote}");
        if (local.Length > 0 && remote.Length > 0)
            callback(Desktop.Ask("Obb Download", "Found multiple download sources. Please choose one!", "FTP", "Build server") switch
            {
                0 => remote,
                1 => local,
                _ => "",
            });
        else callback(local + remote);
    }

    private static IEnumerator FindFirst(string[] folders, Action<string> found)
    {
        foreach (string folder in folders)
        {
            string address = $"{folder.TrimEnd('/')}/{FileName}";
            var probe = new KrDownloader(address, KrDownloader.CacheDirectory + FileName, null, checkAddress: true, showMessages: false,
                thumbprint: "", useCreationTime: false);
            yield return probe.Probe;
            if (probe.DidThrowError) continue;
            found(address);
            yield break;
        }
    }
}

using System.Collections;
using Kr.Persistence;

namespace Kr;

/// <summary>Puts companies that the profile service holds under a code into a slot.</summary>
public sealed class KrRemoteProfileLoader : KrBehaviour
{
    private KrProfileDownloader? downloader;

    public override void Init() => KrAdministration.profilerLoader = this;

    /// <summary>The callback runs when the company is in the slot. Otherwise the player hears why, and nothing has changed.</summary>
    public void DownloadProfile(string token, KrProfileSlot slot, Action callback)
    {
        Log.Info("Starting Download for Token");
        downloader = new KrProfileDownloader("&token=" + Uri.EscapeDataString(token), null);
        StartRoutine(StartProfileDownload(downloader, slot, callback));
    }

    private static IEnumerator StartProfileDownload(KrProfileDownloader downloader, KrProfileSlot slot, Action callback)
    {
        bool wasFree = KrProfileManager.GetProfile(slot).newProfile;
        yield return downloader.StartDownLoad();
        if (downloader.HadError) yield break;
        Log.Info("Download ready. Start Filetransfer...");
        if (!downloader.TryInstall(slot, wasFree)) yield break;
        downloader.DeleteFromServer(); // it is safe here by now
        callback();
        Log.Info("Moved new Profilefile");
    }

    /// <summary>Asks the service for anything, to see in the log whether it answers.</summary>
    [Unused]
    public static IEnumerator GetData()
    {
        WebCall call = Web.Post(KrProfileDownloader.TokenUrl, new Dictionary<string, string> { ["token"] = "Hello Data" }, []);
        yield return call;
        Log.Info($"[KrRemoteProfileLoader]: {call.Answer!.Error}{call.Answer.Text}");
    }

    /// <summary>Fetches the service's test company, without a place to put it.</summary>
    [Unused]
    public static IEnumerator GetDataFile()
    {
        WebCall call = Web.Post(KrProfileDownloader.RemoteUrlOf("TestProfile"), "");
        yield return call;
        Log.Info($"[KrRemoteProfileLoader]: {call.Answer!.Error}{call.Answer.Bytes.Length} bytes");
    }
}

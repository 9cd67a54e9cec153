using System.Collections;
using System.Globalization;
using Kr.FileSystem;
using Kr.Localization;

namespace Kr;

// A program that comes without its content fetches it. There are no texts before that, so these few are English ones.
public sealed partial class KrSceneLoader
{
    private const string Title = "Groundwork", Retry = "Try again", Close = "Close";
    private const string
        obb_start_download = "Starting download of expansion file.", obb_resume_download = "Resuming download of expansion file.",
        obb_download_complete = "Download of expansion file complete.", obb_preparing_extraction = "Preparing extraction of data.",
        obb_download_progress = "Downloading expansion file: {0}%", error_downloading_obb = "The expansion file could not be downloaded.",
        obb_not_connected = "You are not connected to the internet. This is required to download the expansion file.";

    private KrDownloader? downloader;

    private static bool IsContentThere => KrFileManager.StreamingFileExists(KrTextManager.locaPath);

    private static string ContentAddress => ServiceSettings.Get("content", "url");

    /// <summary>Ends the download; what has come is continued at the next start.</summary>
    public void CancelDownload() => downloader?.CancelDownload();

    /// <summary>Finds the content, or asks the player what to do until it is there or the game is left.</summary>
    internal IEnumerator CheckOBB()
    {
        while (!IsContentThere && !App.IsQuitting)
        {
            string error = "";
            if (!KrAndroidExpansionFile.HasMainExpansionFile) yield return DownloadObb(problem => error = problem);
            if (error.Length == 0) yield return Unpack(KrAndroidExpansionFile.MainExpansionFilePath, problem => error = problem);
            if (error.Length > 0 && Desktop.Ask(Title, error, Retry, Close) != 0) App.Quit();
        }
    }

    private IEnumerator DownloadObb(Action<string> fail)
    {
        if (!Device.IsOnLocalNetwork)
        {
            fail(obb_not_connected);
            yield break;
        }
        string cached = KrDownloader.CacheDirectory + KrAndroidExpansionFile.MainExpansionFileName;
        downloader = new KrDownloader(
            ContentAddress, cached, UpdateProgress, checkAddress: false, showMessages: true, thumbprint: "", useCreationTime: false);
        yield return downloader.Probe;
        State = downloader.IsOutdated ? obb_start_download : obb_resume_download;
        yield return downloader.Download();
        if (!downloader.IsFinished)
        {
            fail(error_downloading_obb);
            yield break;
        }
        State = obb_download_complete;
        yield return null;
        try
        {
            Directory.CreateDirectory(KrAndroidExpansionFile.ExpansionFilePath);
            File.Move(cached, KrAndroidExpansionFile.MainExpansionFilePath, overwrite: true);
            DeleteObbFiles();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e, cached);
            fail(error_downloading_obb);
        }
    }

    /// <summary>Beginnings of archives that earlier versions of the game wanted.</summary>
    private static void DeleteObbFiles()
    {
        Log.Info($"[KrSceneLoader]: Deleting cached obb files at '{KrDownloader.CacheDirectory}'.");
        foreach (string file in Directory.GetFiles(KrDownloader.CacheDirectory, "*.obb")) File.Delete(file);
    }

    /// <summary>What can't be unpacked is deleted, so that it is fetched anew.</summary>
    private IEnumerator Unpack(string archive, Action<string> fail)
    {
        State = obb_preparing_extraction;
        bool isOver = false;
        MainThread.Work(() => TryUnpack(archive), error =>
        {
            if (error.Length > 0) fail(error);
            isOver = true;
        });
        while (!isOver) yield return null;
    }

    private static string TryUnpack(string archive)
    {
        try
        {
            KrGameManager.UseArchive(archive);
            if (IsContentThere) return "";
            File.Delete(archive);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.Exception(e, archive);
            if (e is InvalidDataException) File.Delete(archive);
        }
        return error_downloading_obb;
    }

    private void UpdateProgress(float progress)
    {
        Progress = progress;
        string percent = (progress * 100).ToString("0.00", CultureInfo.InvariantCulture);
        State = string.Format(CultureInfo.InvariantCulture, obb_download_progress, percent);
    }
}

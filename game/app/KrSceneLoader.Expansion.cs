using System.Collections;
using System.Globalization;
using Kr.FileSystem;
using Kr.Localization;

namespace Kr;

// A program that comes without its content fetches it.
public sealed partial class KrSceneLoader
{
    private KrDownloader? downloader;
    private bool mayUseMobileData;

    private static bool IsContentThere => KrFileManager.StreamingFileExists(KrTextManager.locaPath);

    private static bool HasArchive =>
        KrAndroidExpansionFile.HasMainExpansionFile && KrGameManager.ObbCheck(KrAndroidExpansionFile.MainExpansionFilePath);

    private static string ContentAddress => ServiceSettings.Get("content", "url");

    /// <summary>Ends the download; what has come is continued at the next start.</summary>
    [Unused] public void CancelDownload() => downloader?.CancelDownload();

    /// <summary>Finds the content, or asks the player what to do until it is there or the game is left.</summary>
    internal IEnumerator CheckOBB()
    {
        if (!IsTest && KrAndroidExpansionFile.ExpansionFilePath.Length == 0)
        {
            Log.Info("[KrSceneLoader]: Could not access storage!");
            Desktop.Ask(obb_storage, obb_no_storage, Okay);
            App.Quit();
            yield break;
        }
        while ((!IsContentThere || IsTest) && !App.IsQuitting)
        {
            string error = "";
            if (IsTest || !HasArchive) yield return DownloadObb(problem => error = problem);
            if (App.IsQuitting || IsTest && error.Length == 0) yield break;
            if (error.Length == 0) yield return Unpack(KrAndroidExpansionFile.MainExpansionFilePath, problem => error = problem);
            if (error.Length > 0 && Desktop.Ask(Title, error, Retry, Close) != 0) App.Quit();
        }
    }

    private IEnumerator DownloadObb(Action<string> fail)
    {
        if (!Device.IsOnNetwork)
        {
            fail(obb_not_connected);
            yield break;
        }
        string address = ContentAddress;
        if (HasDevelopmentSources) yield return CheckObbAvailability(found => address = found);
        else if (!MayDownload()) yield break;
        if (address.Length == 0)
        {
            fail(obb_no_source);
            yield break;
        }
        string cached = KrDownloader.CacheDirectory + FileName;
        downloader = new KrDownloader(address, cached, UpdateProgress, checkAddress: HasDevelopmentSources, showMessages: true,
            thumbprint: "", useCreationTime: false);
        yield return downloader.Probe;
        State = downloader.IsOutdated ? obb_start_download : obb_resume_download;
        yield return downloader.Download();
        if (!downloader.IsFinished)
        {
            fail(error_downloading_obb);
            yield break;
        }
        foreach (string step in new[] { obb_download_complete, obb_create_folder, obb_getting_file_content })
        {
            State = step;
            yield return null;
        }
        if (!TryInstall(cached)) fail(error_downloading_obb);
    }

    /// <summary>Some pay by the megabyte. Whoever doesn't want to leaves the game.</summary>
    private bool MayDownload()
    {
        if (!mayUseMobileData && Device.IsOnMobileData && Desktop.Ask(obb_file, obb_connection, Okay, Close) != 0)
        {
            App.Quit();
            return false;
        }
        mayUseMobileData = true;
        return true;
    }

    private static bool TryInstall(string cached)
    {
        try
        {
            if (IsTest)
            {
                Log.Info("Finished Download!");
                File.Delete(cached);
                return true;
            }
            Directory.CreateDirectory(KrAndroidExpansionFile.ExpansionFilePath);
            File.Move(cached, KrAndroidExpansionFile.MainExpansionFilePath, overwrite: true);
            DeleteObbFiles();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e, cached);
            return false;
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
            KrGameManager.CheckPersistentDatapath(); // only for the log: players' reports show it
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

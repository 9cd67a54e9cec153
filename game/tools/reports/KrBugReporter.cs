using System.Collections;
using System.IO.Compression;
using System.Text;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

/// <summary>
/// Gathers what helps to find a fault, packs it, and sends it: by the mail account that is configured, or else by the player's own mail
/// program, which is shown where the archive lies.
/// </summary>
public static partial class KrBugReporter
{
    public enum MailStatus { Failed = 0, Saved = 1, Send = 2, SendSelf = 3 }

    private const string LastTan = "BugReporterTan";
    private const int HighestTan = 999_999;

    /// <summary>A report is being made or sent.</summary>
    public static bool bugReportSending { get; private set; }

    /// <summary>The number of the last report that was sent. Whoever asks about it names this.</summary>
    public static string LastTAN
    {
        get => KrPlayerPrefs.GetString(LastTan);
        set
        {
            KrPlayerPrefs.SetString(LastTan, value);
            KrPlayerPrefs.Save();
        }
    }

    internal static string ReportFolder => Path.Combine(Folders.Persistent, "BugReport") + Path.DirectorySeparatorChar;

    internal static string Archive => Path.Combine(Folders.Persistent, "bugreport.zip");

    /// <summary>Does nothing while another report is on its way.</summary>
    /// <param name="callback">Told what became of it, and the report's number if it has one.</param>
    public static void SendBugReport(string email, Action<MailStatus, string>? callback)
    {
        if (bugReportSending) return;
        bugReportSending = true;
        ServiceRoutines.Start(SendReport(email, callback));
    }

    private static IEnumerator SendReport(string email, Action<MailStatus, string>? callback)
    {
        if (!Try(WriteArchive))
        {
            Finish(MailStatus.Failed, "");
            yield break;
        }
        if (!KrSendMail.CanSendMail())
        {
            SendArchive(Finish);
            yield break;
        }
        bugReportSending = false; // who leaves the game now answers neither yes nor no
        KrUIWindowController.ShowConfirmWindow(KrText.Generic_Feedback.Translate(),
            $"{KrText.FeedbackSubject.Translate()}\n{Archive}",
            () => KrSendMail.SendMail(GetMailSubject(), GetMailBodyAndroid(), email, null, "", "",
                status => FinishMail(StatusOf(status))),
            () => Finish(MailStatus.Saved, ""), KrText.okay.Translate(), KrText.cancel.Translate());

        // All that was gathered is in the archive. Its pictures don't belong to the next report.
        void FinishMail(MailStatus status)
        {
            if (status == MailStatus.Send) Try(DeleteFolder);
            Finish(status, "");
        }

        void Finish(MailStatus status, string tan)
        {
            bugReportSending = false;
            callback?.Invoke(status, tan);
        }
    }

    private static MailStatus StatusOf(KrSendMail.MailStatus status) => status switch
    {
        // The mail program is open, but whether the player attaches the archive nobody knows: it stays.
        KrSendMail.MailStatus.Sent => MailStatus.Send,
        KrSendMail.MailStatus.Saved => MailStatus.Saved,
        _ => MailStatus.Failed,
    };

    private static void SendArchive(Action<MailStatus, string> finish)
    {
        string tan = Random.Shared.Next(HighestTan + 1).ToString(System.Globalization.CultureInfo.InvariantCulture);
        byte[] content = [];
        if (!Try(() => content = File.ReadAllBytes(Archive)))
        {
            finish(MailStatus.Failed, "");
            return;
        }
        SendMail($"DV3 Beta Feedback - TAN: {tan}", $"TAN: {tan}", useSSL: true, hasArrived =>
        {
            if (hasArrived)
            {
                Try(DeleteFiles);
                LastTAN = tan;
            }
            finish(hasArrived ? MailStatus.SendSelf : MailStatus.Failed, hasArrived ? tan : "");
        }, [new("bugreport.zip", "application/zip", content)]);
    }

    private static void DeleteFiles()
    {
        DeleteFolder();
        File.Delete(Archive);
    }

    private static void DeleteFolder() => Directory.Delete(ReportFolder, recursive: true);

    /// <summary>Another program may hold a file: that must not keep the next report from being made.</summary>
    private static bool Try(Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[KrBugReporter]: {e.Message}");
            return false;
        }
    }

    private static void WriteArchive()
    {
        GatherFiles();
        File.Delete(Archive);
        CompressFolder(ReportFolder, Archive);
    }

    private static void GatherFiles()
    {
        Directory.CreateDirectory(ReportFolder);
        if (File.Exists(KrDebug.LogPath)) File.Copy(KrDebug.LogPath, ReportFolder + "KrLog.txt", overwrite: true);
        File.WriteAllLines(ReportFolder + "AdvancedInformation.txt", DescribeGame());
        File.WriteAllText(ReportFolder + "KrEventLogger.txt", KrEventLogger.ToString());
        File.WriteAllText(ReportFolder + "DeviceSpecs.txt", KrDeviceSpecs.GetString(withColor: false));
        File.WriteAllText(ReportFolder + "ErrorReporterLastMessage.txt", KrErrorReporter.GetLastMessage());
        if (KrProfileManager.ActiveSlot == KrProfileSlot.Undefined) return;
        string profile = KrProfileManager.GetActiveProfileDataPath();
        if (File.Exists(profile)) File.Copy(profile, ReportFolder + Path.GetFileName(profile), overwrite: true);
    }

    /// <summary>Where the player is and what he does, a line each.</summary>
    internal static List<string> DescribeGame()
    {
        var lines = new List<string>();
        if (KrAdministration.GameStarted)
        {
            Add("Current Position: ", GameContext.Position);
            Add("Active Machine: ", GameContext.Machine);
            Add("Active Mission: ", GameContext.Mission);
            Add("Active Submission: ", GameContext.Submission);
            Add("Active Conditions: ", GameContext.Conditions);
        }
        lines.Add("Game Version: " + KrAdministration.GameVersion);
        return lines;

        void Add(string name, string value) { if (value.Length > 0) lines.Add(name + value); }
    }

    /// <summary>Packs a folder, its files first.</summary>
    public static void CompressFolder(string folder, string outputPath)
    {
        using ZipArchive archive = ZipFile.Open(outputPath, ZipArchiveMode.Create);
        InternalCompressFolder(folder, archive, folder.TrimEnd(Path.DirectorySeparatorChar).Length + 1);
    }

    private static void InternalCompressFolder(string path, ZipArchive archive, int folderOffset)
    {
        foreach (string file in Directory.GetFiles(path))
            archive.CreateEntryFromFile(file, file[folderOffset..].Replace('\\', '/'), CompressionLevel.Fastest);
        foreach (string inside in Directory.GetDirectories(path)) InternalCompressFolder(inside, archive, folderOffset);
    }
}

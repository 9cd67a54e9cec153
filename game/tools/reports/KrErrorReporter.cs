using System.Collections;
using System.Diagnostics;
using System.Globalization;
using System.Net.Http.Headers;
using System.Text.RegularExpressions;
using Kr.Persistence;

namespace Kr;

/// <summary>
/// Sends the errors of the log to the makers' error service, with what the game was doing and the last lines before. Only where a service
/// is configured, the player has agreed and the service wants reports.
/// </summary>
public static partial class KrErrorReporter
{
    private const int lastSavedMessages = 8;
    private const int MostQueued = 4;

    /// <summary>Stacks up to this length say nothing.</summary>
    private const int ShortestStack = 2;

    /// <summary>Touch devices log this without cause.</summary>
    private const string Harmless = "Stale touch detected";

    private static readonly List<string> lastLogMessages = [];
    private static readonly List<LogMessage> messages = []; // also the lock: other threads log too
    private static LogMessage? lastmessage;

    /// <summary>The player's home folder where a path begins with it.</summary>
    private static readonly Regex home = new($@"(?<!\w){Regex.Escape(HomeFolder)}(?=[/\\])");

    private static readonly string login = Environment.UserName;

    /// <summary>Seconds between two reports.</summary>
    private const float SendingPause = 4;
    private const int ScreenshotQuality = 80;

    /// <summary>How long an answer may take, in the running game and while it ends.</summary>
    private const float UsualSeconds = 30, LastSeconds = 2;

    public static bool isEnabled { get; private set; }

    /// <summary>Reports that wait to be sent.</summary>
    internal static int Queued
    {
        get { lock (messages) return messages.Count; }
    }

    private static string BaseAddress => ServiceSettings.Get("errorreports", "url").TrimEnd('/');

    private static string url => BaseAddress + "/DV2_Europe/errorlogs/create_error_log.php";

    private static string checkEnabledUrl => BaseAddress + "/DV2_Europe/errorlogs/error_log_enabled.php";

    private static bool IsAllowed => KrAnalytics.IsAllowed && ServiceSettings.IsSafe(BaseAddress) && Device.IsOnLocalNetwork;

    /// <summary>Asks the service once whether it wants reports.</summary>
    public static void Init()
    {
        if (IsAllowed) ServiceRoutines.Start(CheckIfEnabled());
    }

    public static IEnumerator CheckIfEnabled()
    {
        var form = new Dictionary<string, string>
        {
            ["plattform"] = Platform,
            ["version"] = KrAdministration.GameVersion,
            ["closedBeta"] = KrAdministration.ClosedBeta.ToString(),
        };
        WebCall call = Web.Post(checkEnabledUrl, form, []);
        yield return call;
        if (call.Answer is not { IsGood: true, Text: "1" }) yield break;
        EnableErrorReporter();
        Log.Info("[ErrorReporter]: Enabled.");
    }

    public static void EnableErrorReporter()
    {
        Log.Received -= OnLogMessageReceived;
        Log.Received += OnLogMessageReceived;
        isEnabled = true;
    }

    private static void OnLogMessageReceived(Engine.LogMessage entry) => OnLogMessageReceived(entry.Text, entry.Stack, entry.Kind);

    public static void OnLogMessageReceived(string message, string stackTrace, LogKind type)
    {
        string text = OnOneLine(message);
        if (type is not (LogKind.Error or LogKind.Exception))
        {
            if (!text.StartsWith(KrProfileManager.FoundProfiles, StringComparison.Ordinal)) Remember(text); // players' names follow
            return;
        }
        if (text.Contains(Harmless)) return;
        string stack = stackTrace.Length > ShortestStack ? stackTrace : new StackTrace(1, fNeedFileInfo: true).ToString();
        var report = new LogMessage(text, OnOneLine(stack), type, TakeLastLines());
        if (KrAdministration.ClosedBeta) MainThread.Post(() => ServiceRoutines.Start(AttachScreenshot(report)));
        bool isNew;
        lock (messages)
        {
            isNew = lastmessage?.IsSame(report) != true && !messages.Exists(report.IsSame);
            lastmessage = report;
        }
        if (isNew) AddMessage(report);
    }

    public static void AddMessage(LogMessage logMessage)
    {
        bool isFull;
        lock (messages)
        {
            messages.Add(logMessage);
            isFull = messages.Count > MostQueued;
        }
        if (isFull) MainThread.Post(SendErrors);
    }

    [Unused]
    public static void AddMessage(string message, string stacktrace, LogKind type) =>
        AddMessage(new LogMessage(OnOneLine(message), OnOneLine(stacktrace), type, ""));

    /// <summary>The newest report that waits to be sent, in words. Empty without one.</summary>
    public static string GetLastMessage()
    {
        lock (messages) return messages.Count == 0 ? "" : messages[^1].Describe();
    }

    /// <summary>Back to what the program begins with. For tests.</summary>
    [Unused]
    internal static void Stop()
    {
        Log.Received -= OnLogMessageReceived;
        isEnabled = false;
        lastmessage = null;
        IsSending = false;
        lock (messages) messages.Clear();
        lock (lastLogMessages) lastLogMessages.Clear();
    }

    private static void Remember(string line)
    {
        lock (lastLogMessages)
        {
            lastLogMessages.Add(line);
            if (lastLogMessages.Count > lastSavedMessages) lastLogMessages.RemoveAt(0);
        }
    }

    private static string TakeLastLines()
    {
        lock (lastLogMessages)
        {
            string lines = string.Join('#', lastLogMessages);
            lastLogMessages.Clear();
            return lines;
        }
    }

    private static string OnOneLine(string text) => WithoutLogin(text).Replace('"', '\'').Replace('\n', ' ').Replace('\r', ' ');

    /// <summary>Paths have the name of whoever is logged in, also below the folders of drives.</summary>
    private static string WithoutLogin(string text)
    {
        text = home.Replace(text, "~");
        return login.Length == 0 ? text : text.Replace($"/{login}/", "/~/").Replace($"\\{login}\\", @"\~\");
    }

    private static string HomeFolder =>
        Environment.GetFolderPath(Environment.SpecialFolder.UserProfile, Environment.SpecialFolderOption.DoNotVerify);

    // How reports reach the service. One that didn't arrive stays in the queue.

    internal static bool IsSending { get; private set; }

    /// <summary>The report that has been posted and not been answered yet.</summary>
    private static LogMessage? underway;
    private static WebCall? underwayCall;

    private static string Platform => OperatingSystem.IsWindows() ? "windows" : OperatingSystem.IsMacOS() ? "macos" : "linux";

    /// <summary>Sends what waits. Called when the queue is full, and when the player leaves the game.</summary>
    public static void SendErrors()
    {
        if (!isEnabled || IsSending || !IsAllowed) return;
        LogMessage[] reports;
        lock (messages) reports = [.. messages];
        if (reports.Length == 0) return;
        IsSending = true;
        ServiceRoutines.Start(SendData(reports));
    }

    /// <summary>Sends what waits while the program ends: there are no more frames in which it could be done.</summary>
    public static void SendLastErrors()
    {
        if (!isEnabled || !IsAllowed) return;
        LogMessage[] reports;
        lock (messages) reports = [.. messages.Where(static report => report != underway)];
        WebCall[] calls = Array.ConvertAll(reports, static report => Post(report, LastSeconds));
        foreach (WebCall call in calls) call.Join();
        underwayCall?.Join();
    }

    private static WebCall Post(LogMessage report, float patience) =>
        Web.Send(new WebQuery(url) { Method = HttpMethod.Post, Body = FormOf(report), Timeout = patience });

    public static IEnumerator SendData(IReadOnlyList<LogMessage> reports)
    {
        foreach (LogMessage report in reports)
        {
            WebCall call = Post(report, UsualSeconds);
            underway = report;
            underwayCall = call;
            yield return call;
            underway = null;
            underwayCall = null;
            if (call.Answer is not { IsGood: true }) break;
            lock (messages) messages.Remove(report);
            yield return Wait.RealSeconds(SendingPause);
        }
        IsSending = false;
    }

    public static IEnumerator AttachScreenshot(LogMessage? logMessage)
    {
        yield return Wait.EndOfFrame;
        if (logMessage is null) Log.Info("ErrorReporter: Message is null");
        else if (Display.Capture() is { } picture) logMessage.screenshot = picture.ToJpeg(ScreenshotQuality);
    }

    private static MultipartFormDataContent FormOf(LogMessage report)
    {
        var form = new MultipartFormDataContent();
        Add("message", report.message);
        Add("stacktrace", report.stacktrace);
        Add("logtype", report.logType.ToString());
        Add("version", report.version);
        Add("machine", report.machine);
        Add("mission", report.mission);
        Add("submission", report.submission);
        Add("activeconditions", report.activeconditions);
        Add("plattform", Platform);
        if (KrAdministration.ClosedBeta) Add("playernb", PlayerNumber);
        Add("gamestate", KrAdministration.CurrentState.ToString());
        Add("devicespecs", KrDeviceSpecs.GetString(withColor: false).Replace('\n', ' ').Replace("\r", ""));
        Add("lastMessages", report.lastMessages);
        if (report.screenshot is null) return form;
        var picture = new ByteArrayContent(report.screenshot);
        picture.Headers.ContentType = new MediaTypeHeaderValue("image/jpg");
        form.Add(picture, "screenshot", "screenshot.jpg");
        return form;

        void Add(string field, string value) => form.Add(new StringContent(value), field);
    }

    private static string PlayerNumber =>
        KrPlayerPrefs.HasKey("BetaUser") ? KrPlayerPrefs.GetInt("BetaUser").ToString(CultureInfo.InvariantCulture) : "-1";
}

/*
 * Posts the queued error reports to the service as multipart forms. While the game runs,
 * SendErrors copies the queue and starts SendData, which posts one report after another and
 * removes each from the queue once it is well answered. IsSending is set for the whole of that run
 * and keeps SendErrors from starting a second. When the program ends, SendLastErrors posts the
 * queue at once and blocks until the calls are done. The queue is shared with the threads that
 * log, so it is touched only under its lock.
 */
using System.Collections;
using System.Globalization;
using System.Net.Http.Headers;

namespace Kr;

// How reports reach the service. One that didn't arrive stays in the queue.
public static partial class KrErrorReporter
{
    /// <summary>Seconds between two reports.</summary>
    private const float SendingPause = 4;
    private const int ScreenshotQuality = 80;

    /// <summary>How long an answer may take, in the running game and while it ends.</summary>
    private const float UsualSeconds = 30, LastSeconds = 2;

    internal static bool IsSending { get; private set; }

    private static string Platform => OperatingSystem.IsWindows() ? "windows" : OperatingSystem.IsMacOS() ? "macos" : "linux";

    /// <summary>Sends what waits. Called when the queue is full, and when the player leaves the game.</summary>
    public static void SendErrors()
    {
        // IsSending is tested and set without a lock, so this belongs on the main thread, which is
        // where AddMessage posts it.
        if (!isEnabled || IsSending || !IsAllowed) return;
        LogMessage[] reports;
        // A copy lets other threads go on logging while the routine waits for answers. What they
        // add now is left for a later call.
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
        lock (messages) reports = [.. messages];
        // All posts go out before the first Join, so that the waits overlap instead of adding up.
        WebCall[] calls = Array.ConvertAll(reports, static report => Post(report, LastSeconds));
        foreach (WebCall call in calls) call.Join();
    }

    /// <summary>
    /// The form is built at posting, so game state and device specs are of this moment, not of the
    /// error.
    /// </summary>
    private static WebCall Post(LogMessage report, float patience) =>
        Web.Send(new WebQuery(url) { Method = HttpMethod.Post, Body = FormOf(report), Timeout = patience });

    public static IEnumerator SendData(IReadOnlyList<LogMessage> reports)
    {
        foreach (LogMessage report in reports)
        {
            WebCall call = Post(report, UsualSeconds);
            yield return call;
            // One failure ends the run: if the third of five fails, two are gone and three stay.
            // Two new errors then bring the queue back to five, above MostQueued, and AddMessage
            // asks for the next run.
            if (call.Answer is not { IsGood: true }) break;
            // LogMessage defines no equality of its own, so this removes this very object and not
            // one with the same text.
            lock (messages) messages.Remove(report);
            yield return Wait.RealSeconds(SendingPause);
        }
        // The pause follows the last report too, so the next run also keeps its distance.
        IsSending = false;
    }

    public static IEnumerator AttachScreenshot(LogMessage? logMessage)
    {
        // The report may be queued before its picture exists. One posted earlier goes without,
        // which FormOf allows for.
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
        // Dropping the carriage return makes a Windows line end one space, not two.
        Add("devicespecs", KrDeviceSpecs.GetString(withColor: false).Replace('\n', ' ').Replace("\r", ""));
        Add("lastMessages", report.lastMessages);
        if (report.screenshot is null) return form;
        var picture = new ByteArrayContent(report.screenshot);
        picture.Headers.ContentType = new MediaTypeHeaderValue("image/jpg");
        form.Add(picture, "screenshot", "screenshot.jpg");
        return form;

        void Add(string field, string value) => form.Add(new StringContent(value), field);
    }

    /// <summary>
    /// Without a stored number the service gets -1.
    /// </summary>
    private static string PlayerNumber =>
        KrPlayerPrefs.HasKey("BetaUser") ? KrPlayerPrefs.GetInt("BetaUser").ToString(CultureInfo.InvariantCulture) : "-1";
}

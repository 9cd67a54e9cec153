/*
 * Offers to mail the last crash report, outside the closed beta and when there is such a report.
 * Init decides whether the button shows and ties it to SendReport, which hands the text to
 * KrBugReporter and waits for its answer. The report is removed and the button hidden after it has
 * arrived, so a failed or cancelled attempt can be repeated.
 */
using System.ComponentModel;
using System.Globalization;

namespace Kr.UI;

/// <summary>A button that mails the report of the last crash. It is there only where there is one.</summary>
public sealed class KrUISendCrashReport : KrBehaviour
{
    private const float MessageDuration = 2;

    public KrUIButton button = null!;

    public override void Init()
    {
        CrashReport? last = CrashReport.Last;
        Object.SetActive(!KrAdministration.ClosedBeta && last is not null);
        if (last is not null) button.onClick += () => SendReport(last, useSSL: true);
    }

    public void SendReport(CrashReport report, bool useSSL)
    {
        string day = report.Time.ToString("d", CultureInfo.CurrentCulture);
        KrBugReporter.SendMail("crashes", $"CrashReport {day}", report.Text, hasArrived =>
        {
            if (!hasArrived)
            {
                // The callback says just whether the mail arrived; the reason is read from
                // KrBugReporter's last mail event. Without one, the message ends after the colon.
                AsyncCompletedEventArgs? end = KrBugReporter.mailEventArgs;
                Tell(end is { Cancelled: true }
                    ? "Canceled sending crash report."
                    : $"Error while sending crash report: {end?.Error?.Message}");
                return;
            }
            report.Remove();
            Object.SetActive(false); // there is nothing left to send
            Tell("Crash report send successfully!");
        }, []);
    }

    private static void Tell(string text) => KrUIWindowController.ShowMessageWindow(text, MessageDuration);
}

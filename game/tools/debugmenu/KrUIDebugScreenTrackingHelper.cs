/*
 * Lets a developer send an analytics event by hand and see the call written out as text. The two
 * input fields store what is typed in eventName and eventValue, and UpdateLabel writes both into
 * debugLabel. LogEvent sends the stored pair, while LogFBTestEvent sends a fixed event and leaves
 * the pair alone.
 */
using System.Globalization;

namespace Kr.UI;

/// <summary>Sends events made by hand to the analytics of the social network.</summary>
public sealed class KrUIDebugScreenTrackingHelper : KrUIDebugScreen
{
    private const string TestEvent = "FacebookDebugPushEvent";

    public KrUIScrollRect scrollView = null!;
    public KrUIButton buttonLogEvent = null!, buttonLogFBTestEvent = null!;
    public InputField inputFieldEventName = null!, inputFieldEventValue = null!;
    public KrUIText debugLabel = null!;

    private string eventName = "";
    /// <summary>
    /// Negative means that no value was entered yet; LogEvent sends nothing until this is 0 or
    /// more.
    /// </summary>
    private float eventValue = -1;

    public override void InitScreen()
    {
        var sheet = new DebugSheet(Kit.On(Object), PagePlace);
        scrollView = sheet.View;
        sheet.Section("An event of your own");
        inputFieldEventName = sheet.Field("Name", EventNameChanged);
        inputFieldEventValue = sheet.Field("Value", EventValueChanged);
        buttonLogEvent = sheet.Button("Send", LogEvent);
        sheet.Section("The test event");
        buttonLogFBTestEvent = sheet.Button("Send", LogFBTestEvent);
        sheet.Section("Sent");
        debugLabel = sheet.Label(span: 4);
    }

    public override void FillScreen() { }

    public void EventNameChanged(string text)
    {
        eventName = text;
        UpdateLabel();
    }

    public void EventValueChanged(string text)
    {
        // Reads the number as the user's culture writes it, so "1,5" is 1.5 in German. Text that
        // is no number becomes 0, which LogEvent accepts.
        eventValue = float.TryParse(text, NumberStyles.Float, CultureInfo.CurrentCulture, out float value) ? value : 0;
        UpdateLabel();
    }

    public void UpdateLabel() => debugLabel.Content = $"log({eventName},{eventValue.ToString(CultureInfo.InvariantCulture)})";

    public void LogEvent()
    {
        UpdateLabel();
        if (eventName.Length > 0 && eventValue >= 0) KrFacebookAnalytics.LogEvent(eventName, eventValue);
    }

    public void LogFBTestEvent()
    {
        debugLabel.Content = $"log({TestEvent}, 1)";
        KrFacebookAnalytics.LogEvent(TestEvent, 1);
    }
}

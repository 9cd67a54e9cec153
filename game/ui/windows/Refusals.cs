using Kr.Localization;

namespace Kr.UI;

/// <summary>Tells the player why levers or pedals do nothing, then is silent for a while: who goes on pulling has heard it.</summary>
internal sealed class Refusals
{
    private const int MessageID = -78;

    /// <summary>Seconds for which a reason is shown, and until it has gone.</summary>
    private const float Shown = 3, Gone = 4;

    /// <summary>Seconds before the same is told again.</summary>
    private const float Silence = 10;

    private readonly Dictionary<KrText, double> nextTimes = [];
    private double nextTime = double.NegativeInfinity;
    private KrUIMessageWindow.KrUIMessageWindowData? shown;
    private KrText shownReason;

    /// <summary>Whether it would be told now. Ask before you look for what is named in it, if that takes long.</summary>
    public bool MayTell(KrText reason) =>
        Clock.Now >= nextTime && Clock.Now >= nextTimes.GetValueOrDefault(reason, double.NegativeInfinity);

    /// <summary>
    /// A second reason waits until the first has been read, and is told then if it still holds. True when it was told now.
    /// </summary>
    /// <param name="named">What stands in the text's place.</param>
    public bool Tell(KrText reason, string named = "")
    {
        if (!MayTell(reason)) return false;
        nextTime = Clock.Now + Gone;
        nextTimes[reason] = Clock.Now + Silence;
        shownReason = reason;
        shown = new(reason.Translate(named), Shown, MessageID, soundOnOpen: true);
        KrUIWindowController.ShowMessageWindow(shown);
        return true;
    }

    /// <summary>The reason holds no longer: its notice goes, if it is still there.</summary>
    public void TakeBack(KrText reason)
    {
        if (shown is null || shownReason != reason) return;
        KrUIWindowController.TakeBack(shown);
        shown = null;
    }
}

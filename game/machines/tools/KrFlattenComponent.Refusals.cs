using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// Tells the player why the machine stops dead while its blade is down.
public partial class KrFlattenComponent
{
    private const int RefusalMessageID = -78;

    /// <summary>Seconds before the same is told again. Who goes on driving has heard it.</summary>
    private const float RefusalPause = 10;

    private double nextRefusal;

    private void TellToRaiseBlade()
    {
        if (Clock.Now < nextRefusal) return;
        nextRefusal = Clock.Now + RefusalPause;
        KrUIWindowController.ShowMessageWindow(KrText.hud_RaiseBlade, 3, RefusalMessageID);
    }
}

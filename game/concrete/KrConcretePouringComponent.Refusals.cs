using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// Tells the player why nothing pours, or why a pump's boom stands still.
public partial class KrConcretePouringComponent
{
    /// <summary>Seconds before the same is told again. Who goes on pulling has heard it.</summary>
    private const float RefusalPause = 10;

    private double nextBoomRefusal;

    private void TellWhereToPour()
    {
        string text = KrText.cantDoThatHere.Translate();
        if (hose) text += "\n" + KrText.concrete_hoseOverForm.Translate();
        else if (Extension.IsAlive()) text += "\n" + KrText.concrete_chuteOverForm.Translate();
        KrUIWindowController.ShowMessageWindow(text, 3, MESSAGE_ID);
    }

    /// <summary>An arm that lies on something keeps the whole boom from swinging.</summary>
    private void TellWhyBoomStops()
    {
        if (Clock.Now < nextBoomRefusal || checkComponents.Length == 0) return;
        for (KrMovementComponent? part = checkComponents[^1].baseComponent; part; part = part.ParentComponent)
        {
            if (!part.Swings || !part.IsHeldBack) continue;
            nextBoomRefusal = Clock.Now + RefusalPause;
            Tell(KrText.hud_ArmBlocked);
            return;
        }
    }
}

using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// Tells the player why nothing pours, or why a pump's boom stands still.
public partial class KrConcretePouringComponent
{
    private readonly Refusals refusals = new();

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
        if (checkComponents.Length == 0) return;
        for (KrMovementComponent? part = checkComponents[^1].baseComponent; part; part = part.ParentComponent)
        {
            if (!part.Swings || !part.IsHeldBack) continue;
            refusals.Tell(KrText.hud_ArmBlocked);
            return;
        }
    }
}

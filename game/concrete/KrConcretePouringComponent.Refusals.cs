/*
 * Builds the refusal shown when TogglePouring or Pour finds no place for the concrete, with a hint
 * for a hose or, failing that, for a chute.
 */
using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// Tells the player why nothing pours.
public partial class KrConcretePouringComponent
{
    private readonly Refusals refusals = new();

    private void TellWhereToPour()
    {
        string text = KrText.cantDoThatHere.Translate();
        if (hose) text += "\n" + KrText.concrete_hoseOverForm.Translate();
        else if (Extension.IsAlive()) text += "\n" + KrText.concrete_chuteOverForm.Translate();
        KrUIWindowController.ShowMessageWindow(text, 3, MessageId);
    }
}

using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// Tells the player, once, why a lever of the arm does nothing while the bucket rests on something.
public partial class KrDiggingComponent
{
    private const int RefusalMessageID = -78;

    private bool hasToldWhereToDig, hasToldToLift;

    private void TellWhyItStops(bool canDig)
    {
        if (isFrontLoader || hasToldToLift && (canDig || hasToldWhereToDig)) return;
        for (KrMovementComponent? part = movementComponent; part; part = part.ParentComponent)
        {
            if (!part.IsHeldBack) continue;
            if (part.Swings) Tell(KrText.hud_LiftToSwing, ref hasToldToLift);
            else if (!canDig) Tell(KrText.MovementBlocker_NotOnSite, ref hasToldWhereToDig);
        }
    }

    private static void Tell(KrText text, ref bool isTold)
    {
        if (!isTold) KrUIWindowController.ShowMessageWindow(text, 3, RefusalMessageID);
        isTold = true;
    }
}

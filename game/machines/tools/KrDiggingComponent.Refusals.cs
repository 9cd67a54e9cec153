using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// Tells the player why a lever of the arm does nothing while the bucket rests on something.
public partial class KrDiggingComponent
{
    private const int RefusalMessageID = -78;

    /// <summary>Seconds until the same is told again.</summary>
    private const double RefusalPause = 20;

    /// <summary>Metres below the bucket's joint in which there must be ground if that holds the arm.</summary>
    private const float LowBucket = 2.2f;

    private double toldWhereToDig = double.MinValue, toldToLift = double.MinValue;

    private void TellWhyItStops(bool canDig)
    {
        if (isFrontLoader || !IsDue(toldToLift) && (canDig || !IsDue(toldWhereToDig))) return;
        for (KrMovementComponent? part = movementComponent; part; part = part.ParentComponent)
        {
            if (!part.IsHeldBack) continue;
            if (part.Swings) Tell(IsNearGround ? KrText.hud_LiftToSwing : KrText.hud_ArmBlocked, ref toldToLift);
            else if (!canDig) Tell(KrText.MovementBlocker_NotOnSite, ref toldWhereToDig);
        }
    }

    private bool IsNearGround => Physics.Linecast(Transform.Position, Transform.Position - Vector3.UnitY * LowBucket, out _,
        KrLayerManager.Mask(KrLayer.Default, KrLayer.DigableGround), TriggerQuery.Ignore);

    private static bool IsDue(double told) => Clock.Now > told + RefusalPause;

    private static void Tell(KrText text, ref double told)
    {
        if (!IsDue(told)) return;
        KrUIWindowController.ShowMessageWindow(text, 3, RefusalMessageID);
        told = Clock.Now;
    }
}

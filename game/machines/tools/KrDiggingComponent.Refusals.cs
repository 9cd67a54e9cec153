using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// Tells the player why a lever of the arm does nothing while the bucket rests on something.
public partial class KrDiggingComponent
{
    private const int RefusalMessageID = -78;

    /// <summary>Seconds before the same is told again. Who goes on pulling has heard it.</summary>
    private const float RefusalPause = 10;

    /// <summary>Metres below the bucket's joint in which there must be ground if that holds the arm.</summary>
    private const float LowBucket = 2.2f;

    /// <summary>Seconds for which something must hold the arm: a passing touch is no reason to speak.</summary>
    private const float Patience = 0.8f;

    /// <summary>The same while the bucket is on the ground, which holds it often and briefly as it digs.</summary>
    private const float PatienceOnGround = 3;

    private float heldFor;
    private double placeTold = double.NegativeInfinity, liftTold = double.NegativeInfinity, holdTold = double.NegativeInfinity;

    private void TellWhyItStops(bool canDig)
    {
        if (isFrontLoader) return;
        bool isHeld = false;
        for (KrMovementComponent? part = movementComponent; part; part = part.ParentComponent)
        {
            isHeld |= part.IsStalled;
            if (!part.IsHeldBack) continue;
            if (part.Swings) TellWhyItCannotSwing();
            else if (!canDig) Tell(KrText.MovementBlocker_NotOnSite, ref placeTold);
            else isHeld = true;
        }
        heldFor = isHeld ? heldFor + Clock.Delta : MathF.Max(0, MathF.Min(heldFor, Patience) - Clock.Delta);
        if (isHeld && heldFor > (TouchesGround ? PatienceOnGround : Patience)) Tell(KrText.hud_ArmBlocked, ref holdTold);
    }

    /// <summary>Looks for the ground only when there is something to tell.</summary>
    private void TellWhyItCannotSwing()
    {
        if (IsDue(liftTold)) Tell(IsNearGround ? KrText.hud_LiftToSwing : KrText.hud_ArmBlocked, ref liftTold);
    }

    private bool TouchesGround => isInEarth || outerUnderside || innerContact;

    private bool IsNearGround => Physics.Linecast(Transform.Position, Transform.Position - Vector3.UnitY * LowBucket, out _,
        KrLayerManager.Mask(KrLayer.Default, KrLayer.DigableGround), TriggerQuery.Ignore);

    private static bool IsDue(double told) => Clock.Now - told >= RefusalPause;

    private static void Tell(KrText text, ref double told)
    {
        if (!IsDue(told)) return;
        told = Clock.Now;
        KrUIWindowController.ShowMessageWindow(text, 3, RefusalMessageID);
    }
}

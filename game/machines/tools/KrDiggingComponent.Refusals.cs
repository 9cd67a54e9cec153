using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// Tells the player why a lever of the arm does nothing while the bucket rests on something.
public partial class KrDiggingComponent
{
    /// <summary>Metres below the bucket's joint in which there must be ground if that holds the arm.</summary>
    private const float LowBucket = 2.2f;

    /// <summary>Seconds for which something must hold the arm: a passing touch is no reason to speak.</summary>
    private const float Patience = 0.8f;

    /// <summary>The same while the bucket is on the ground, which holds it often and briefly as it digs.</summary>
    private const float PatienceOnGround = 3;

    /// <summary>The share of its way by which an arm has swung on that nothing holds any more.</summary>
    private const float HasComeFree = 0.01f;

    private readonly Refusals refusals = new();
    private float heldFor, heldState;

    /// <summary>The bucket was swung against something, such as a truck's side, which may keep it from rising as well.</summary>
    private bool leansAside;

    private void TellWhyItStops(bool canDig)
    {
        if (isFrontLoader) return;
        bool isHeld = false;
        for (KrMovementComponent? part = movementComponent; part; part = part.ParentComponent)
        {
            isHeld |= part.IsStalled;
            if (part.Swings) leansAside = part.IsHeldBack || leansAside && !part.IsPushed;
            if (part.Swings && MathF.Abs(part.state - heldState) > HasComeFree) refusals.TakeBack(KrText.hud_LiftToSwing);
            if (!part.IsHeldBack) continue;
            if (part.Swings) TellWhyNotSwing(part);
            else if (!canDig) refusals.Tell(KrText.MovementBlocker_NotOnSite);
            else isHeld = true;
        }
        heldFor = isHeld ? heldFor + Clock.Delta : MathF.Max(0, MathF.Min(heldFor, Patience) - Clock.Delta);
        if (isHeld && heldFor > (TouchesGround ? PatienceOnGround : Patience))
            refusals.Tell(leansAside ? KrText.hud_SwingAway : KrText.hud_ArmBlocked);
    }

    private void TellWhyNotSwing(KrMovementComponent house)
    {
        if (refusals.Tell(WhyNotSwing(house))) heldState = house.state;
    }

    /// <summary>Cab or counterweight touches something, or the arm does.</summary>
    private KrText WhyNotSwing(KrMovementComponent house) => house.Touch is not null ? KrText.hud_SwingBack
        : IsNearGround ? KrText.hud_LiftToSwing : KrText.hud_ArmBlocked;

    private bool TouchesGround => isInEarth || outerUnderside || innerContact;

    private bool IsNearGround => Physics.Linecast(Transform.Position, Transform.Position - Vector3.UnitY * LowBucket, out _,
        KrLayerManager.Mask(KrLayer.Default, KrLayer.DigableGround), TriggerQuery.Ignore);
}

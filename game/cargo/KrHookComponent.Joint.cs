using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// The rope as physics sees it: the load may be anywhere within its length.
public partial class KrHookComponent
{
    /// <summary>
    /// Metres by which a load may hang back before the rope gives: it is caught on something, and must not be torn through it.
    /// </summary>
    private const float Slack = 0.4f;

    /// <summary>Metres of loose rope by which the driver sees that a load stands.</summary>
    private const float SlackWhenStanding = 0.25f;

    /// <summary>Metres per second at which the rope comes in again.</summary>
    private const float TakesIn = 0.8f;

    /// <summary>Metres per second. A hook that seems to be faster was put elsewhere with its whole crane.</summary>
    private const float Fastest = 20;

    /// <summary>Share per second by which its speed is smoothed: booms move in steps of physics, hooks from frame to frame.</summary>
    private const float Smoothing = 12;

    private ConfigurableJoint? jointHook;
    private KrCaughtLoad? caught;
    private KrLoadTouch? touch;
    private readonly Refusals refusals = new();
    private Vector3 cargoAnchor;
    private float ropeLength;
    private Vector3 lastPlace, speed;

    /// <summary>The load stands on something.</summary>
    public bool IsRopeSlack => ConnectedCargo && AboveLoad < MathF.Max(ropeLength - SlackWhenStanding, 0);

    /// <summary>Metres between the hook and the top of its load.</summary>
    private float AboveLoad => Transform.ToWorldPoint(jointAnchorOffset).Y - ConnectedCargo!.Transform.ToWorldPoint(cargoAnchor).Y;

    /// <summary>The load leans or stands on something: it doesn't hang free.</summary>
    public bool IsLoadTouching => touch && touch.IsTouching;

    /// <summary>Something holds the load, and the crane doesn't go on pulling.</summary>
    public bool IsLoadCaught => HasConnectedCargo && caught is { IsCaught: true };

    private void HangOnRope(KrCargoObject cargo, Body body)
    {
        touch = body.Object.Add<KrLoadTouch>();
        caught = new KrCaughtLoad(Movers);
        PassThroughMachine(body);
        storedAngularDrag = body.AngularDrag;
        body.Drag = HangingDrag;
        body.AngularDrag = HangingAngularDrag;
        cargoAnchor = AnchorOf(cargo);
        ropeLength = LengthFor(cargo);
        motionLimit.Limit = ropeLength;
        jointHook = Object.Add<ConfigurableJoint>(joint =>
        {
            joint.Anchor = jointAnchorOffset;
            joint.ConnectedAnchor = cargoAnchor;
            joint.LimitLinearMotion(xMotion, yMotion, zMotion, motionLimit);
            joint.LimitAngularMotion((xAngularMotion, lowAngularXLimit, highAngularXLimit), (yAngularMotion, angularYLimit),
                (zAngularMotion, angularZLimit));
            joint.ConnectedBody = body;
        });
    }

    /// <summary>
    /// A load never hits the boom that carries it: it would bend what nothing else can. When the machine drives, it hits no part of it: the
    /// hook pulls as hard as it must and feels nothing itself, so a load that leans on its own truck would push it away faster and faster.
    /// </summary>
    private void PassThroughMachine(Body load)
    {
        bool isStowed = machine.currentMachineState == KrMachineState.Drive && !IsStateActive;
        foreach (Body part in machine.Object.GetAllInChildren<Body>()) Physics.Ignore(part, load, isStowed || IsBoom(part));
    }

    private void HitMachineAgain(Body load)
    {
        foreach (Body part in machine.Object.GetAllInChildren<Body>()) Physics.Ignore(part, load, ignore: false);
    }

    private static bool IsBoom(Body part) => part.Object.Layer is (int)KrLayer.M_CompIgnore or (int)KrLayer.M_CompIgnore_Active;

    private static Vector3 AnchorOf(KrCargoObject cargo)
    {
        if (cargo.userCustomCargoJointOffset) return cargo.customCargoJointOffset;
        return new Vector3(0, cargo.cargoTrigger ? cargo.cargoTrigger.Size.Y : 0, 0);
    }

    /// <summary>From the load up to its mark, and from there to the hook, unless that has been let down further.</summary>
    private float LengthFor(KrCargoObject cargo)
    {
        Vector3 mark = cargo.Transform.ToWorldPoint(cargo.triggerOffset);
        Vector3 hook = Transform.ToWorldPoint(jointAnchorOffset);
        hook.Y = MathF.Max(hook.Y, mark.Y);
        return Vector3.Distance(cargo.Transform.ToWorldPoint(cargoAnchor), mark) + Vector3.Distance(mark, hook);
    }

    /// <summary>A load that is caught pulls out some rope. It comes in again when the load is free.</summary>
    private void GiveRope()
    {
        if (!jointHook || !ConnectedCargo) return;
        float length = Vector3.Distance(Transform.ToWorldPoint(jointAnchorOffset), ConnectedCargo.Transform.ToWorldPoint(cargoAnchor));
        float now = motionLimit.Limit;
        bool isHeld = IsLoadTouching;
        if (isHeld && length > now + Slack) motionLimit.Limit = length - Slack;
        else if (now > ropeLength) motionLimit.Limit = MathF.Max(ropeLength, now - TakesIn * Clock.Step);
        if (motionLimit.Limit != now) jointHook.LinearLimit = motionLimit;
        if (!machine.IsActive) return;
        caught!.Watch(isHeld ? length - ropeLength : 0);
        if (caught.IsCaught) refusals.Tell(KrText.hud_LoadCaught);
        else TellHowToFree();
    }

    /// <summary>
    /// The joint must know how fast the hook goes: otherwise the load lags ever further behind a long boom that turns. One that leans on
    /// something isn't torn along.
    /// </summary>
    private void DrawLoadAlong()
    {
        if (!HasConnectedCargo || IsLoadTouching) return;
        if (cachedRigidbody && cachedRigidbody.IsKinematic) cachedRigidbody.DrawAlong(speed);
    }

    private void MeasureSpeed()
    {
        Vector3 place = Transform.Position, way = place - lastPlace;
        lastPlace = place;
        if (Clock.Delta <= 0) return;
        if (way.Length() > Fastest * Clock.Delta) speed = Vector3.Zero;
        else speed = Vector3.Lerp(speed, way / Clock.Delta, MathF.Min(1, Smoothing * Clock.Delta));
    }

    private void DestroyJoint()
    {
        if (touch) touch.Destroy();
        touch = null;
        if (jointHook) jointHook.Destroy();
        jointHook = null;
    }
}

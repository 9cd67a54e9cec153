/*
 * Drives the mobile crane through one full round of work by simulated keys and checks its physics
 * after each step. Play places the crane, waits for its engine and sets the two fields which the
 * later steps read. The steps then run in a fixed order, since each begins in the state the one
 * before left: Reach needs the legs out, and PackUp needs the boom still raised.
 */
using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>By keys, the player sets the mobile crane on its legs, lifts its boom over a house and lets the hook down behind it.</summary>
public sealed class WorksWithACrane : Journey
{
    private KrMachine crane = null!;
    private Transform hook = null!;

    protected override void Play()
    {
        TakeTheSeat();
        crane = KrMachineManager.Instance.GetMachine(KrMachine.MachineID.BR_M60_MobileCrane)!;
        KrMachineManager.Instance.SwitchMachineInstant(crane);
        crane.SetObject(Yard.Middle + new Vector3(6, 0.03f, -14), Turn.Euler(0, 90, 0), SetObjectParams.Reset, ResetObjectType.ResetDrive);
        Until(() => crane.IsStarted, "the engine runs");
        hook = crane.GetInChildren<KrSwingComponent>()!.Transform;
        Pass(1);
        // Read after a second of settling, because both ends of the journey measure against it:
        // Stand wants more than 0.1 above it, PackUp a return to within 0.02.
        float parked = crane.GetPosition().Y;
        Stand(parked);
        Reach();
        PackUp(parked);
    }

    /// <summary>
    /// Single throws unless exactly one movement part bears the name, so a renamed or doubled boom
    /// section stops the journey here.
    /// </summary>
    private KrMovementComponent Part(string name) =>
        crane.machineComponents.OfType<KrMovementComponent>().Single(part => part.Name == name);

    private KrWheelState[] Wheels => crane.machineController!.wheelState;

    /// <summary>The legs lift all 37 tonnes off their wheels.</summary>
    private void Stand(float parked)
    {
        Tap(KeyCode.Tab);
        Until(() => crane.currentMachineState == KrMachineState.Function1, "the crane stands on its legs", 20);
        Pass(1);
        Check(Array.TrueForAll(Wheels, static wheel => !wheel.wheelCol.IsGrounded), "its wheels hang free");
        // The Y of the up vector is the cosine of the tilt: 0.9999 allows about 0.8 degrees, while
        // the 0.999 asked for on wheels allows about 2.6.
        Check(crane.MainTransform!.Up.Y > 0.9999f, "it stands level");
        float weight = crane.Object.GetAllInChildren<Body>().Sum(static b => b.Mass), stood = crane.GetPosition().Y;
        Check(weight > 25 && stood > parked + 0.1f, $"its legs lift {weight} t by {stood - parked} m");
        Picture("stands");
    }

    private void Reach()
    {
        // The same key is tried twice: with the boom lying down it must not lengthen it, and only
        // after UpArrow has raised the boom is W held in earnest.
        Hold(KeyCode.W, 1);
        CheckNear(0, Part("BoomSection1").state, 0.001f, "the boom's length while it lies on the cab");
        Hold(KeyCode.UpArrow, 9);
        Hold(KeyCode.W, 9);
        Hold(KeyCode.D, 4);
        Vector3 high = hook.Position;
        Hold(KeyCode.F, 9);
        Pass(4);
        // The head is taken 9 units along the last section's own Z axis. Only X and Z are compared
        // with the hook, which hangs well below.
        Vector3 head = Part("BoomSection4").Transform.ToWorldPoint(new(0, 0, 9));
        Check(high.Y - hook.Position.Y > 8, $"the hook comes down (from {high.Y} to {hook.Position.Y})");
        Check(Vector2.Distance(new(head.X, head.Z), new(hook.Position.X, hook.Position.Z)) < 1.2f,
            $"it hangs below the boom's head ({head} and {hook.Position})");
        Picture("reaches");
        Check(KrCameraManager.Instance.CameraFrustum.IsSphereCompletelyInFrustum(hook.Position, 0.5f), "the picture shows the hook");
        float low = hook.Position.Y;
        Hold(KeyCode.R, 2);
        Check(hook.Position.Y > low + 1, "the winch pulls it up again");
    }

    /// <summary>With its boom up it cannot drive: the player is shown what is in the way.</summary>
    private void PackUp(float parked)
    {
        Tap(KeyCode.Tab);
        Pass(0.4f);
        Picture("cannot drive");
        Check(crane.currentMachineState == KrMachineState.Function1, "it does not drive with its boom up");
        // Undoes Reach backwards: hook up, boom in, turned back, then lowered. Winch and boom keys
        // are held for 12 instead of 9, but the turn for the same 4, so that it ends where it
        // began.
        Hold(KeyCode.R, 12);
        Hold(KeyCode.S, 12);
        Hold(KeyCode.A, 4);
        Hold(KeyCode.DownArrow, 12);
        Check(crane.currentMachineState == KrMachineState.Function1 && crane.MainTransform!.Up.Y > 0.9999f,
            "it stands until it is packed up");
        Tap(KeyCode.Tab);
        // The state alone isn't enough: the legs must have stopped moving too, or the height below
        // would be measured while they still carry the crane.
        Until(() => crane.currentMachineState == KrMachineState.Drive && !crane.StabilizersMoving, "the legs are in", 20);
        Pass(1);
        Check(crane.MainTransform!.Up.Y > 0.999f, "it is upright on its wheels");
        CheckNear(parked, crane.GetPosition().Y, 0.02f, "its height on its wheels");
        Press(KeyCode.W);
        Until(() => crane.CurrentSpeed > 5, "it drives again");
        Release(KeyCode.W);
    }
}

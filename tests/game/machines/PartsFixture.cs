/*
 * Builds the test rig for moving machine parts: a machine whose own body stays kinematic, and
 * parts on it that are real physics bodies held by joints. Post makes the machine and calls back
 * to let the test add parts to its chassis; Boom and Mast are two settings of Moving, which does
 * the assembling. A test then pushes a virtual stick, lets Seconds run the simulation and reads
 * the part's state or transform. The sticks are shared static input, so a push lasts until it is
 * changed or Dispose clears it.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Game.Tests;

/// <summary>Machines that stand fixed in the air, with parts moved by the player's sticks.</summary>
public abstract class PartsFixture : MachinesFixture
{
    protected const string LeftStick = "Stick1Vertical", RightStick = "Stick2Vertical";

    protected const float Tonne = 9.81f;

    public override void Dispose()
    {
        // The virtual axes are static and would outlive this test, so a stick left pushed would
        // move the parts of the next one.
        Push(LeftStick, 0);
        Push(RightStick, 0);
        base.Dispose();
    }

    protected static void Push(string stick, float value) => KrInputManager.VirtualInput.SetAxis(stick, value);

    /// <summary>
    /// Time here is simulated: the span is turned into the nearest whole number of steps, so a span
    /// under half a step runs none.
    /// </summary>
    protected static void Seconds(float seconds) => Frames((int)MathF.Round(seconds / Clock.Step));

    /// <summary>A machine at (50, 10, 50) whose main body never moves, driven by the player in its working state.</summary>
    protected static KrVehicle Post(Action<SceneObject> addParts, bool drive = true)
    {
        // The parts are added while the machine is being built, so they already exist when it is
        // put to work below.
        KrVehicle post = Build<KrVehicle>(KrMachine.MachineID.Ostrin_E49_Excavator, KrMachineDriveType.Track,
            (_, chassis) => addParts(chassis));
        post.machineController!.SetStaysKinematicFlag();
        if (drive) Work(post);
        return post;
    }

    protected static void Work(KrMachine machine)
    {
        // The parts made here work in Function1, so a driver alone is not enough to make them
        // listen to a stick.
        Drive(machine);
        machine.SetMachineState(KrMachineState.Function1);
    }

    /// <summary>A boom, 4 m long, that tips from one angle to another; level at 0.</summary>
    protected static KrMovementComponent Boom(SceneObject carrier, Vector3 at, float low = -30, float high = 60,
        Action<KrMovementComponent>? set = null) =>
        Moving(carrier, "boom", at, -Vector3.UnitX, Vector3.UnitY, new(0.3f, 0.3f, 3.6f), new(0, 0, 2), part =>
        {
            // Limits are in degrees and the speed in radians per second: 0.5 is about 28.6 degrees
            // per second. State runs from 0 at low to 1 at high, so with the default limits a
            // level boom has state 30 / 90 = 1/3.
            part.lowLimit = low;
            part.highLimit = high;
            part.maxSpeed = 0.5f;
            set?.Invoke(part);
        });

    /// <summary>A mast that slides up by some metres.</summary>
    protected static KrMovementComponent Mast(SceneObject carrier, Vector3 at, float way = 2, Action<KrMovementComponent>? set = null) =>
        Moving(carrier, "mast", at, Vector3.UnitY, Vector3.UnitZ, new(0.2f, 2, 0.2f), new(0, 1, 0), part =>
        {
            part.movementType = KrMovementComponent.KrMovementType.Translation;
            part.lowLimit = 0;
            part.highLimit = way;
            part.maxSpeed = 1;
            set?.Invoke(part);
        });

    /// <summary>
    /// Assembles a part as a child of its carrier: body, collider, joint to the carrier's body,
    /// then the movement component. The carrier must have a Body of its own, because the joint is
    /// tied to it.
    /// </summary>
    protected static KrMovementComponent Moving(SceneObject carrier, string name, Vector3 at, Vector3 axis, Vector3 secondary,
        Vector3 size, Vector3 center, Action<KrMovementComponent> set)
    {
        var made = new SceneObject(name, carrier) { Layer = (int)KrLayer.M_CompIgnore };
        made.Transform.LocalPosition = at;
        Body body = made.Add<Body>(b =>
        {
            b.Mass = 2;
            b.Interpolate = true;
        });
        made.Add<BoxCollider>(b =>
        {
            b.Size = size;
            b.Center = center;
        });
        // A part overlaps or touches what it is mounted on, so contacts are switched off with each
        // body up the chain. Two parts side by side on one carrier are not covered by this.
        for (SceneObject? above = carrier; above; above = above.Parent)
            if (above.Get<Body>() is { } other) Physics.Ignore(body, other);
        made.Add<ConfigurableJoint>(j =>
        {
            j.ConnectedBody = carrier.Get<Body>();
            j.Axis = axis;
            j.SecondaryAxis = secondary;
        });
        return made.Add<KrMovementComponent>(part =>
        {
            part.machineState = KrMachineState.Function1;
            // A part on the chassis gets 30 and one mounted on it 31, so the order follows the
            // chain. The caller's settings are applied last and can override this and the other
            // defaults.
            part.componentOrder = carrier.Get<KrMovementComponent>() is { } parent ? parent.componentOrder + 1 : 30;
            part.inputAxis_krDefault = RightStick;
            part.inputAxis_SaeEuro = LeftStick;
            part.velocityDamper = 99_999;
            part.velocityMaximumForce = 2000;
            set(part);
        });
    }

    /// <summary>Hangs a load from a place on a part.</summary>
    protected static Body Load(KrMovementComponent part, Vector3 at, float tonnes)
    {
        var load = new SceneObject("load");
        // The load starts 1 m straight below its anchor, which is the rope's full length, so it
        // pulls from the start instead of falling into the rope.
        load.Transform.Position = part.Transform.ToWorldPoint(at) - Vector3.UnitY;
        Body body = load.Add<Body>(b =>
        {
            b.Mass = tonnes;
            b.Drag = 1;
            b.AngularDrag = 5;
        });
        load.Add<DistanceJoint>(rope =>
        {
            rope.ConnectedBody = part.Get<Body>();
            rope.ConnectedAnchor = at;
            rope.MaxDistance = 1;
        });
        return body;
    }
}

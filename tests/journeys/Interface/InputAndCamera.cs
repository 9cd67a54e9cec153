/*
 * Plays one dig three times, by keys, mouse and gamepad, and holds the last two against the first.
 * Keys, Screen and Pad each wrap their input in the same two actions, so DriveAndDig runs the same
 * course without knowing which it has, and returns the measured Work. The loader then loses and
 * regains its gamepad in PullOutThePad and tests the following camera in Shunt. After that the
 * excavator takes its place for LookAround and KeepClear. Machine is looked up at each use, so
 * SitIn must come before anything that places, drives or measures.
 */
using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Journeys;

/// <summary>
/// A wheel loader drives into a heap and lifts what it took: by keys, with the mouse on the controls on the screen, and by gamepad, each
/// with the same result. Then an excavator is seen from all its views, also where there is little room.
/// </summary>
public sealed class InputAndCamera : Journey
{
    /// <summary>
    /// The field's south-west corner. Lanes count from here along X, and heading 0 drives along Z.
    /// </summary>
    private static readonly Vector3 field = Yard.Middle + new Vector3(Yard.Field.West, 0, Yard.Field.South);

    private static KrMachine Machine => KrMachineManager.CurrentMachine!;

    private static KrUIHUDController Hud => KrUIHUDController.Instance!;

    /// <summary>One way to control the loader: its pedals, and the stick that moves the bucket.</summary>
    private sealed record Controls(Action<float> Throttle, Action<Vector2> Stick);

    /// <summary>
    /// Way is the distance along Z until the bucket was full, Load what it still holds after
    /// backing out, and Lift how far it then stands above its starting height.
    /// </summary>
    private readonly record struct Work(float Way, float Load, float Lift);

    protected override void Play()
    {
        TakeTheSeat();
        SitIn(KrMachine.MachineID.Ostrin_W50_WheelLoader);
        // Lanes 12 m apart give each run an untouched heap, so no run digs in what another left
        // behind.
        Work byKeys = DriveAndDig(8, Keys, "keys"), byMouse = DriveAndDig(20, Screen, "mouse");
        int pad = PlugInPad();
        Pass(0.6f);
        Work byPad = DriveAndDig(32, Pad(pad), "gamepad");
        // The first run has to reach real values, since three runs that did nothing would also
        // agree with each other.
        Check(byKeys.Way > 3 && byKeys.Load > 1 && byKeys.Lift > 0.5f, $"it drives, digs and lifts ({byKeys})");
        foreach (Work other in new[] { byMouse, byPad })
        {
            CheckNear(byKeys.Way, other.Way, 0.8f, "the way");
            CheckNear(byKeys.Load, other.Load, 0.15f, "the load");
            CheckNear(byKeys.Lift, other.Lift, 0.15f, "the height");
        }
        PullOutThePad(pad);
        Shunt();
        SitIn(KrMachine.MachineID.Ostrin_E49_Excavator);
        LookAround();
        KeepClear();
    }

    /// <summary>
    /// Sets the machine down 0.1 m above the place, turned by heading degrees about the vertical
    /// axis. It still has to drop and settle, so callers let time pass before they measure.
    /// </summary>
    private static void Put(Vector3 place, float heading) =>
        Machine.SetObject(place + Vector3.UnitY * 0.1f, Turn.Euler(0, heading, 0), SetObjectParams.ResetStore, ResetObjectType.ResetDrive);

    /// <summary>Drives into a heap of its own, curls the bucket, lifts it and backs out.</summary>
    private Work DriveAndDig(float lane, Controls controls, string name)
    {
        Vector3 start = field + new Vector3(lane, 0, 7);
        EarthJourney.Heap(start + new Vector3(0, 0, 12), 2, GroundType.GRAVEL);
        Put(start, 0);
        Pass(1);
        KrDiggingComponent bucket = Machine.GetInChildren<KrDiggingComponent>()!;
        // A load left from an earlier run would end the wait below at once.
        bucket.FillState = 0;
        float ground = bucket.Transform.Position.Y;
        controls.Throttle(1);
        Until(() => bucket.FillState > 0.95f, $"the bucket is full by {name}");
        float way = Machine.GetPosition().Z - start.Z;
        controls.Throttle(0);
        controls.Stick(new(-1, 0));
        Pass(1.5f);
        controls.Stick(new(0, 1));
        Pass(2);
        controls.Stick(Vector2.Zero);
        Picture(name);
        controls.Throttle(-1);
        Pass(2);
        controls.Throttle(0);
        // Load and height are read only now, so what spills while lifting and backing out is not
        // counted.
        return new(way, (float)bucket.CurrentFillAmount, bucket.Transform.Position.Y - ground);
    }

    private static Controls Keys => new(
        value => Set(KeyCode.S, KeyCode.W, value),
        push =>
        {
            Set(KeyCode.LeftArrow, KeyCode.RightArrow, push.X);
            Set(KeyCode.DownArrow, KeyCode.UpArrow, push.Y);
        });

    /// <summary>
    /// Works a pair of opposite keys by the sign of value alone: 0.3 presses as fully as 1. The
    /// opposite key is let go first, so the two are never left down together, and 0 releases both.
    /// </summary>
    private static void Set(KeyCode low, KeyCode high, float value)
    {
        Buttons.Release(value < 0 ? high : low);
        if (value == 0) Buttons.Release(high);
        else Buttons.Press(value < 0 ? low : high);
    }

    /// <summary>
    /// There is one mouse, so pedal and stick cannot be held together: each call lets go of the
    /// control before. DriveAndDig therefore stops the pedal before it moves the stick. A full push
    /// of 1 pulls the stick by 70.
    /// </summary>
    private Controls Screen => new(
        value => PullTo(value < 0 ? Hud.vInputBrake : Hud.vInputAccelerate, Vector2.Zero, isHeld: value != 0),
        push => PullTo(Hud.rightStick, push * 70, isHeld: push != Vector2.Zero));

    /// <summary>
    /// Lets go of whatever is held, then presses the control's middle and pulls from there. The
    /// first Step lets the release be seen before a new press, the second lets the press land on
    /// the control before the pointer leaves its middle.
    /// </summary>
    private void PullTo(Component control, Vector2 way, bool isHeld)
    {
        Release(KeyCode.MouseLeft);
        Step();
        if (!isHeld) return;
        PointAt(Middle(control));
        Press(KeyCode.MouseLeft);
        Step();
        PointAt(Middle(control) + way);
    }

    /// <summary>
    /// One signed throttle is split over two axes that take no negative values: -1 puts axis 9 at 0
    /// and axis 8 at 1. The stick's Y changes sign on its way to axis 4.
    /// </summary>
    private static Controls Pad(int pad) => new(
        value =>
        {
            Gamepads.MoveAxis(pad, 9, MathF.Max(0, value));
            Gamepads.MoveAxis(pad, 8, MathF.Max(0, -value));
        },
        push =>
        {
            Gamepads.MoveAxis(pad, 3, push.X);
            Gamepads.MoveAxis(pad, 4, -push.Y);
        });

    private void PullOutThePad(int pad)
    {
        // This lane runs midway between the heaps at 20 and 32, so the way ahead is free.
        Put(field + new Vector3(26, 0, 3), 0);
        Pass(1);
        Pad(pad).Throttle(1);
        Pass(2);
        // The loader must really be moving here, or the later check that it has stopped would
        // prove nothing.
        Check(Machine.CurrentSpeed > 4, $"the loader drives by gamepad ({Machine.CurrentSpeed} km/h)");
        Gamepads.Disconnect(pad);
        Until(static () => KrXBoxControllerEngagement.isOpen, "the game asks at once for the gamepad that was pulled out", 0.5f);
        Check(KrAdministration.GamePaused, "nothing goes on meanwhile");
        Pass(0.5f);
        Picture("gamepad lost");
        // The number may differ from the old one, so everything below uses the new value.
        pad = PlugInPad();
        Hold(Gamepads.Code(pad, 0), 0.05f);
        Until(static () => !KrAdministration.GamePaused, "any button brings the game back");
        // The new gamepad has not been given any throttle yet, so the old one's full throttle must
        // not live on.
        Pass(3);
        Check(MathF.Abs(Machine.CurrentSpeed) < 1, $"it stops when the gamepad is pulled out ({Machine.CurrentSpeed} km/h)");
        Pad(pad).Throttle(1);
        Pass(2);
        Check(Machine.CurrentSpeed > 4, "it goes on when the gamepad is back");
        Pad(pad).Throttle(0);
        Gamepads.Disconnect(pad);
        Until(static () => KrXBoxControllerEngagement.isOpen, "it is asked for again", 8);
        // The journey goes on without a gamepad, as Shunt drives by keys.
        Tap(KeyCode.Space);
        Pass(1);
    }

    // The camera.

    private static Camera View => KrCameraManager.CurrentCamera!;

    /// <summary>To and fro between the parked machines, as one does at a heap: the view follows without a jerk.</summary>
    private void Shunt()
    {
        Put(Yard.Middle + new Vector3(-16, 0, -14), 90);
        Pass(2);
        Transform eye = View.Transform, body = Machine.MainTransform!;
        (Vector3 Place, Quaternion Turn) last = (eye.Position - body.Position, eye.Rotation);
        float way = 0, jerk = 0, angle = 0, twist = 0;
        foreach (KeyCode[] keys in new KeyCode[][] { [KeyCode.W, KeyCode.D], [KeyCode.S, KeyCode.A], [KeyCode.W], [KeyCode.S, KeyCode.D],
            [KeyCode.W, KeyCode.A] })
        {
            foreach (KeyCode key in keys) Press(key);
            for (int i = 0; i < 100; i++)
            {
                Step();
                // Taking the eye relative to the body cancels plain driving, so only the view's
                // own movement about the machine counts.
                float moved = (eye.Position - body.Position - last.Place).Length(), turned = Turn.Angle(last.Turn, eye.Rotation);
                jerk = MathF.Max(jerk, MathF.Abs(moved - way));
                twist = MathF.Max(twist, MathF.Abs(turned - angle));
                last = (eye.Position - body.Position, eye.Rotation);
                way = moved;
                angle = turned;
            }
            // No frame passes between this release and the next press, so each sudden change of
            // direction is measured too.
            foreach (KeyCode key in keys) Release(key);
        }
        Check(jerk < 0.1f && twist < 0.6f,
            $"the view follows without a jerk (from frame to frame its way changes by {jerk} m, its turn by {twist} degrees)");
    }

    private void LookAround()
    {
        Put(field + new Vector3(40, 0, 8), -20);
        foreach (KrMachineState state in new[] { KrMachineState.Drive, KrMachineState.Function1 })
        {
            Machine.SetMachineState(state);
            // The copy keeps the loop on a fixed list while the targets are being switched.
            foreach (KrCameraTarget view in KrCameraManager.GetCameraTargets(state).ToArray())
            {
                KrCameraManager.SetCameraTarget(view, clearCurrentSelected: true);
                Pass(1.5f);
                Picture($"{state} {view.GetType().Name["KrCameraTarget".Length..]}");
            }
        }
        // KeepClear turns the view next and needs the driving state with its first camera.
        Machine.SetMachineState(KrMachineState.Drive);
        KrCameraManager.SetCameraTarget(KrCameraManager.GetCameraTargets(KrMachineState.Drive)[0], clearCurrentSelected: true);
    }

    /// <summary>With its back to the hall, and at the bottom of a pit, the mouse turns the view round the machine.</summary>
    private void KeepClear()
    {
        Put(Yard.Middle + new Vector3(-12, 0, 23), 180);
        Pass(2);
        Picture("wall");
        TurnRound("wall");

        // Three metres deep, and not much longer than the machine.
        Vector3 pit = field + new Vector3(25, 0, 25);
        // Within this method the name hides the Step() that advances a frame.
        const float Step = KrTerrainManager.SITE_TERRAIN_RESOLUTION;
        for (float x = -7; x <= 7; x += Step)
            for (float z = -9; z <= 9; z += Step)
                KrTerrainManager.SetHeightDeltaAtWorldPosition(pit + new Vector3(x, 0, z),
                    -Math.Clamp(2 * MathF.Min(7 - MathF.Abs(x), 9 - MathF.Abs(z)), 0, 3), true);
        Pass(0.5f);
        // The pit's floor lies 3 m down, and the machine stands 2 m behind its middle.
        Put(pit - new Vector3(0, 3, 2), 0);
        Pass(2);
        Picture("pit");
        TurnRound("pit");
    }

    private void TurnRound(string place)
    {
        int inside = 0;
        float deepest = 0;
        // Six drags with 41 looks each make 246 looks. The third ends at a height of 40 and the
        // fifth at 680, while the others stay level at 360.
        for (int turn = 0; turn < 6; turn++)
        {
            // Also from low down and from above.
            float rise = turn switch { 2 => -8, 4 => 8, _ => 0 };
            PointAt(new(500, 360));
            Press(KeyCode.MouseRight);
            Step();
            for (int i = 1; i <= 40; i++)
            {
                PointAt(new(500 + i * 10, 360 + i * rise));
                Look();
            }
            Release(KeyCode.MouseRight);
            Look();
        }
        Check(inside == 0, $"{place}: the picture never begins inside a wall or the ground ({inside} frames, {deepest} m deep)");

        void Look()
        {
            Transform eye = View.Transform;
            float half = MathF.Tan(View.FieldOfView * MathF.PI / 360) * View.Near, wide = half * 16 / 9;
            bool isInside = Physics.CheckSphere(eye.Position, 0.05f, KrLayerManager.Mask(KrLayer.Default));
            // The ground is tested at the lower corners, the middle of the lower edge and the
            // centre of the near plane.
            foreach (var (x, y) in new[] { (-wide, -half), (wide, -half), (0, -half), (0, 0) })
            {
                Vector3 corner = eye.ToWorldPoint(new(x, y, View.Near));
                float depth = KrTerrainManager.GetInterpolatedTerrainHeightAtPosition(corner) - corner.Y;
                if (depth < 0.01f) continue;
                deepest = MathF.Max(deepest, depth);
                isInside = true;
            }
            // A look counts once, however many points are covered. Walls add nothing to deepest,
            // so a failure with 0 m means a wall alone.
            if (isInside) inside++;
        }
    }
}

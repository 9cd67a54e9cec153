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
public sealed partial class InputAndCamera : Journey
{
    private static readonly Vector3 field = Yard.Middle + new Vector3(Yard.Field.West, 0, Yard.Field.South);

    private static KrMachine Machine => KrMachineManager.CurrentMachine!;

    private static KrUIHUDController Hud => KrUIHUDController.Instance!;

    /// <summary>One way to control the loader: its pedals, and the stick that moves the bucket.</summary>
    private sealed record Controls(Action<float> Throttle, Action<Vector2> Stick);

    private readonly record struct Work(float Way, float Load, float Lift);

    protected override void Play()
    {
        TakeTheSeat();
        SitIn(KrMachine.MachineID.Ostrin_W50_WheelLoader);
        Work byKeys = DriveAndDig(8, Keys, "keys"), byMouse = DriveAndDig(20, Screen, "mouse");
        int pad = PlugInPad();
        Pass(0.6f);
        Work byPad = DriveAndDig(32, Pad(pad), "gamepad");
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
        return new(way, (float)bucket.CurrentFillAmount, bucket.Transform.Position.Y - ground);
    }

    private static Controls Keys => new(
        value => Set(KeyCode.S, KeyCode.W, value),
        push =>
        {
            Set(KeyCode.LeftArrow, KeyCode.RightArrow, push.X);
            Set(KeyCode.DownArrow, KeyCode.UpArrow, push.Y);
        });

    private static void Set(KeyCode low, KeyCode high, float value)
    {
        Buttons.Release(value < 0 ? high : low);
        if (value == 0) Buttons.Release(high);
        else Buttons.Press(value < 0 ? low : high);
    }

    private Controls Screen => new(
        value => PullTo(value < 0 ? Hud.vInputBrake : Hud.vInputAccelerate, Vector2.Zero, isHeld: value != 0),
        push => PullTo(Hud.rightStick, push * 70, isHeld: push != Vector2.Zero));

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
        Put(field + new Vector3(26, 0, 3), 0);
        Pass(1);
        Pad(pad).Throttle(1);
        Pass(2);
        Check(Machine.CurrentSpeed > 4, $"the loader drives by gamepad ({Machine.CurrentSpeed} km/h)");
        Gamepads.Disconnect(pad);
        Until(static () => KrXBoxControllerEngagement.isOpen, "the game asks for the gamepad that was pulled out", 8);
        Check(KrAdministration.GamePaused, "nothing goes on meanwhile");
        Pass(0.5f);
        Picture("gamepad lost");
        pad = PlugInPad();
        Hold(Gamepads.Code(pad, 0), 0.05f);
        Until(static () => !KrAdministration.GamePaused, "any button brings the game back");
        Pass(3);
        Check(MathF.Abs(Machine.CurrentSpeed) < 1, $"it stops when the gamepad is pulled out ({Machine.CurrentSpeed} km/h)");
        Pad(pad).Throttle(1);
        Pass(2);
        Check(Machine.CurrentSpeed > 4, "it goes on when the gamepad is back");
        Pad(pad).Throttle(0);
        Gamepads.Disconnect(pad);
        Until(static () => KrXBoxControllerEngagement.isOpen, "it is asked for again", 8);
        Tap(KeyCode.Space);
        Pass(1);
    }
}

using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>Somebody who has never dug before presses a few keys of the excavator.</summary>
public sealed class DigsLikeANewcomer : Journey
{
    private static readonly Vector3 field = Yard.Middle + new Vector3(Yard.Field.West, 0, Yard.Field.South);

    private KrMachine machine = null!;
    private KrDiggingComponent bucket = null!;

    protected override void Play()
    {
        TakeTheSeat();
        machine = KrMachineManager.Instance.GetMachine(KrMachine.MachineID.Ostrin_E49_Excavator)!;
        KrMachineManager.Instance.SwitchMachineInstant(machine);
        machine.SetObject(field + new Vector3(13.5f, 0.1f, 10), Quaternion.Identity, SetObjectParams.None, ResetObjectType.SetPosition);
        Until(() => machine.IsStarted, "the engine runs");
        bucket = machine.GetInChildren<KrDiggingComponent>()!;
        Tap(KeyCode.Tab);
        Until(() => machine.currentMachineState == KrMachineState.Function1, "the excavator works");
        Pass(1);
        Picture("0");
        Do(KeyCode.W, 2.5f, "1");
        Do(KeyCode.RightArrow, 1.5f, "2");
        Do(KeyCode.DownArrow, 3f, "3");
        Do(KeyCode.S, 2.5f, "4");
        Do(KeyCode.LeftArrow, 2f, "5");
        Do(KeyCode.UpArrow, 2.5f, "6");
    }

    private void Do(KeyCode key, float seconds, string name)
    {
        Press(key);
        for (float t = 0; t < seconds; t += 0.25f) { Pass(0.25f); Tell($"{key} {t + 0.25f:0.00}"); }
        Release(key);
        Step();
        Pass(0.5f);
        Tell("let go");
        Picture(name);
    }

    private void Tell(string what)
    {
        string Part(string n) { var p = machine.machineComponents.OfType<KrMovementComponent>().Single(part => part.Name == n); return $"{n} {p.state:0.00}"; }
        float low = bucket.earthCheckPoints.Min(p => { Vector3 at = bucket.Transform.ToWorldPoint(p); return at.Y - field.Y; });
        Vector3 pin = bucket.Transform.Position;
        Console.WriteLine($"{what,-16} teeth {low:0.00} pin {pin.Y - field.Y:0.00} out {(pin - machine.GetPosition()).Length():0.0} fill {bucket.FillState:0.00} {Part("Boom")} {Part("Stick")} {Part("Bucket")} up {machine.MainTransform!.Up.Y:0.0000} y {machine.GetPosition().Y - field.Y:0.00}");
    }
}

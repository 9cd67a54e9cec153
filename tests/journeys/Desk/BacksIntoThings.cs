using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>A newcomer backs the tractor out of its stand without looking, and drives about at random. It stays on its wheels.</summary>
public sealed class BacksIntoThings : Journey
{
    protected override void Play()
    {
        TakeTheSeat();
        KrMachine tractor = SitIn(KrMachine.MachineID.DROVIK_VX_Tractor);
        Press(KeyCode.S);
        for (int i = 0; i < 50; i++)
        {
            Pass(0.2f);
            Tell(tractor);
        }
        Release(KeyCode.S);
        Picture("corner");
    }

    private static void Tell(KrMachine m)
    {
        Vector3 at = m.GetPosition() - Yard.Middle;
        var d = m.machineController!.Get<KrVehicleController>()!;
        Console.WriteLine($"{at.X:0.0} {at.Y:0.00} {at.Z:0.0} up {m.MainTransform!.Up.Y:0.000} {m.CurrentSpeed:0.0} " + string.Join(' ', d.wheelState.Select(w => $"{(w.wheelCol.Ground ? w.wheelCol.Ground.Object.Name + "@" + (w.wheelCol.ContactPoint.Y-Yard.Middle.Y).ToString("0.00") : "-")}:{w.wheelCol.Load:0}")));
    }
}

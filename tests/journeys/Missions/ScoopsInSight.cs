using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>
/// What the driver of a loader sees from the view that it begins with, all the way from the heap to the truck: a picture every few seconds,
/// and a line that says where the camera stands.
/// </summary>
public sealed class ScoopsInSight : ScoopsAsTold
{
    /// <summary>Seconds between two pictures, of which there are so many.</summary>
    private const float Between = 2.5f, Pictures = 24;

    private double next;
    private int taken;

    public override IEnumerable<string> Cases => [nameof(KrMachine.MachineID.Kobbin_S55_SkidSteerLoader),
        nameof(KrMachine.MachineID.Ostrin_W50_WheelLoader)];

    public override bool IsLong => true;

    protected override void LookOn(string told)
    {
        if (Played < next || taken == Pictures) return;
        next = Played + Between;
        Transform eye = Camera.Main!.Transform, body = KrMachineManager.CurrentMachine!.MainTransform!;
        float aside = Turn.Difference(Turn.ToEuler(body.Rotation).Y, Turn.ToEuler(eye.Rotation).Y);
        Console.WriteLine($"{++taken}: looks {aside:0} degrees aside and {Turn.ToEuler(eye.Rotation).X:0} down, from "
            + $"{Vector3.Distance(eye.Position, body.Position):0.0} m");
        Picture($"{taken:00}");
    }
}

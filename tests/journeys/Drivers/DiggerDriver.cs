using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>Digs a hole with whatever has an arm, and loads a truck beside it. Places are in the world.</summary>
public sealed class DiggerDriver : ExcavatorDriver
{
    /// <summary>Degrees above level: teeth straight down, digging, and closed round the load.</summary>
    private const float Down = -85, Digging = -112, Curled = -165, Open = -15;

    /// <summary>Metres from the axis of the arm to the nearest hole.</summary>
    private const float Nearest = 2.3f;

    private readonly KrDiggingComponent bucket;

    /// <summary>Metres from the bucket's pin to its teeth.</summary>
    private readonly float length;

    public DiggerDriver(KrMachine machine, Action step) : base(machine, step)
    {
        bucket = machine.machineComponents.OfType<KrDiggingComponent>().Single(static bucket => !bucket.isFrontLoader);
        length = bucket.earthCheckPoints.Max(static tooth => tooth.Length());
    }

    /// <summary>Large machines cut deeper and take their time.</summary>
    private float Size => MathF.Max(1, length / 1.1f);

    public float FillState => bucket.FillState;

    /// <summary>Metres from the axis of the arm within which it works.</summary>
    public float Range => Farthest;

    /// <summary>The bucket has room for its way through the ground there.</summary>
    public bool CanDig(Vector3 place) => DistanceTo(place) is var away && away > Nearest && away < Farthest - length * 0.3f;

    /// <summary>Takes a bucketful from the ground round a place, pulling towards the machine and down along a slope.</summary>
    /// <param name="cut">Metres.</param>
    public void Bite(Vector3 place, float cut = 0.22f)
    {
        float away = DistanceTo(place), stroke = length;
        Vector3 outwards = (place - Machine.GetPosition()) with { Y = 0 };
        outwards *= stroke * 0.5f / outwards.Length();
        float ground = HeightFor(place);
        float begin = MathF.Max(ground, HeightFor(place + outwards));
        float end = MathF.Min(ground, HeightFor(place - outwards));
        cut *= Size;
        Face(place); // the arm is still above the truck
        Reach(MathF.Max(away, 2.5f), begin + 0.9f, Down, 8 * Size);
        Face(place);
        Reach(away + stroke * 0.6f, begin + 0.15f, Down, 5 * Size);
        Reach(away + stroke * 0.5f, begin - cut, Down, 4 * Size);
        Reach(away - stroke * 0.6f, end - cut, Digging, 5 * Size);
        Reach(away - stroke * 0.7f, end, Curled, 4 * Size);
        Reach(away, begin + 1.4f, Curled, 5 * Size);
    }

    /// <summary>That of the bucket's pin, seen from the machine, with the teeth on the ground.</summary>
    private float HeightFor(Vector3 place) => KrTerrainManager.GetTerrainHeightAtPosition(place) - Machine.GetPosition().Y + length;

    /// <summary>Opens the bucket over the bed of a truck.</summary>
    public void Load(KrMachine truck)
    {
        KrBulkCargoComponent bed = truck.GetInChildren<KrBulkCargoComponent>()!;
        Drop(bed.Transform.ToWorldPoint((bed.minBounds + bed.maxBounds) / 2) + new Vector3(0, 0.5f, 0));
    }

    /// <summary>Opens the bucket over a place, and over the heap that has grown there.</summary>
    public void Drop(Vector3 middle)
    {
        float top = MathF.Max(middle.Y, KrTerrainManager.GetTerrainHeightAtPosition(middle));
        float height = top + 0.7f + length - Machine.GetPosition().Y, away = DistanceTo(middle);
        Reach(MathF.Max(away, 2.5f), height + 0.3f, Curled, 7 * Size);
        Face(middle);
        Reach(away, height, Down, 4 * Size);
        Reach(away, height, Open, 4 * Size);
        for (int i = 0; i < 300 && bucket.FillState > 0.03f; i++) Step();
    }
}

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

    /// <summary>Takes a bucketful from the ground round a place, pulling towards the machine.</summary>
    /// <param name="cut">Metres.</param>
    public void Bite(Vector3 place, float cut = 0.22f)
    {
        float ground = KrTerrainManager.GetTerrainHeightAtPosition(place) - Machine.GetPosition().Y + length;
        float away = DistanceTo(place), stroke = length;
        cut *= Size;
        float fall = Fall(place);
        Face(place); // the arm is still above the truck
        Reach(MathF.Max(away, 2.5f), ground + 0.9f, Down, 8 * Size);
        Face(place);
        Reach(away + stroke * 0.6f, ground + 0.15f, Down, 5 * Size);
        Reach(away + stroke * 0.5f, ground - cut, Down, 4 * Size);
        Reach(away - stroke * 0.6f, ground - cut - fall, Digging, 5 * Size);
        Reach(away - stroke * 0.7f, ground - fall, Curled, 4 * Size);
        Reach(away, ground + 1.4f, Curled, 5 * Size);
    }

    /// <summary>Metres by which a heap comes down on the bucket's way: pulled level, it would soon be in the air.</summary>
    private float Fall(Vector3 place)
    {
        const float Heap = 0.5f;
        float height = KrTerrainManager.GetTerrainHeightAtPosition(place);
        if (height < Machine.GetPosition().Y + Heap) return 0;
        Vector3 towards = Vector3.Normalize((Machine.GetPosition() - place) with { Y = 0 });
        return MathF.Max(0, height - KrTerrainManager.GetTerrainHeightAtPosition(place + towards * length * 0.6f));
    }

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

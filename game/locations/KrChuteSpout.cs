using Kr.MachineSystem;

namespace Kr;

/// <summary>The hose at the end of a chute. It swings out to a bed beside it, so that nobody has to park to a hand's breadth.</summary>
public sealed class KrChuteSpout : Component
{
    /// <summary>Metres that it swings to each side, and metres per second.</summary>
    private const float Reach = 2.4f, Speed = 3;

    /// <summary>Metres from the edge of a bed at which the material falls, so that it heaps up inside.</summary>
    private const float Inside = 0.6f;

    /// <summary>The picture of it.</summary>
    public MeshRenderer? look;

    private Vector3 rest, mouth;

    /// <summary>Whoever fills his truck looks at it. Before anybody else it fades like all that stands in his view.</summary>
    public bool IsUsed
    {
        set { if (look) look.IsCarried = value; }
    }

    /// <summary>Hangs it up between the neck of the bin, where it is, and the place of its mouth while nobody stands below.</summary>
    public void Hang(Vector3 place)
    {
        rest = mouth = place;
        Stretch();
    }

    /// <summary>Gives where its mouth is now, on the way to a bed or back.</summary>
    public Vector3 Swing(KrBulkCargoComponent? bed)
    {
        Vector3 goal = bed ? PlaceOver(bed, rest) : rest;
        if (mouth == goal) return mouth;
        float way = Vector3.Distance(mouth, goal), step = Speed * Clock.Delta;
        mouth = step < way ? Vector3.Lerp(mouth, goal, step / way) : goal;
        Stretch();
        return mouth;
    }

    /// <summary>A bed stands below a chute or so near that its hose swings there.</summary>
    public static bool Reaches(Vector3 chute, KrBulkCargoComponent bed) => KrUtil.Distance2d(PlaceOver(bed, chute), chute) <= Reach;

    /// <summary>The nearest place from where material falls well into the bed.</summary>
    private static Vector3 PlaceOver(KrBulkCargoComponent bed, Vector3 chute)
    {
        Vector3 middle = (bed.minBounds + bed.maxBounds) / 2, local = bed.Transform.ToLocalPoint(chute);
        Vector3 room = Vector3.Max((bed.maxBounds - bed.minBounds) / 2 - new Vector3(Inside), Vector3.Zero);
        Vector3 place = (middle + Vector3.Clamp(local - middle, -room, room)) with { Y = local.Y };
        return bed.Transform.ToWorldPoint(place) with { Y = chute.Y };
    }

    /// <summary>Its model is a metre long.</summary>
    private void Stretch()
    {
        Vector3 way = mouth - Transform.Position;
        Transform.Rotation = Turn.Look(way, Vector3.UnitX);
        Transform.LocalScale = new(1, 1, way.Length());
    }
}

namespace Kr.Content.World;

/// <summary>Knows where one drives straight on over meadows and fields.</summary>
internal sealed class OpenCountry(Layout layout)
{
    /// <summary>Metres between two looks at the ground, and the steepest way that every machine climbs.</summary>
    private const float Step = 4, Steepest = 0.35f;

    /// <summary>Metres to the water, and the share of wood between whose trees nobody finds through.</summary>
    private const float DryLand = 3, Thicket = 0.05f;

    /// <summary>Metres from the edge of a road to the ground beside it that belongs to it.</summary>
    private const float Verge = 2.5f;

    /// <summary>Metres that the middle of a machine keeps from what stands there, and over which a long thing may reach.</summary>
    private const float Clearance = 2.2f, Reach = 25;

    /// <summary>Neither house, wood, water, bank nor fence lies between two places.</summary>
    public bool IsOpen(Vector2 from, Vector2 to)
    {
        float length = Vector2.Distance(from, to), before = layout.Ground.HeightAt(from);
        int steps = (int)MathF.Ceiling(length / Step);
        for (int i = 1; i <= steps; i++)
        {
            Vector2 place = Vector2.Lerp(from, to, (float)i / steps);
            if (!IsGround(place)) return false;
            float height = layout.Ground.HeightAt(place);
            if (MathF.Abs(height - before) > Steepest * length / steps) return false;
            before = height;
        }
        return !IsBarred(from, to, Clearance);
    }

    private bool IsGround(Vector2 place) => layout.Lots.UseAt(place) switch
    {
        Lots.Use.Free => Landscape.WoodAt(place) < Thicket && Landscape.ShoreDistance(place) > DryLand,
        Lots.Use.Garden => layout.Ground.EdgesAt(place).Built < Verge
            && !layout.Parcels.Exists(parcel => !parcel.IsOnRoad && parcel.Area.Contains(place)),
        _ => false,
    };

    /// <summary>By a wall, a fence or a rail: these take no ground.</summary>
    /// <param name="clearance">Metres that the middle of a machine has to keep from them.</param>
    public bool IsBarred(Vector2 from, Vector2 to, float clearance)
    {
        Vector2 low = Vector2.Min(from, to) - new Vector2(Reach), high = Vector2.Max(from, to) + new Vector2(Reach);
        for (float x = low.X; x < high.X + Tile.Size; x += Tile.Size)
            for (float z = low.Y; z < high.Y + Tile.Size; z += Tile.Size)
                foreach (Thing thing in layout.Lots.Things.At(new(x, z)))
                    if (IsInTheWay(thing, from, to, clearance)) return true;
        return false;
    }

    private static bool IsInTheWay(in Thing thing, Vector2 from, Vector2 to, float clearance)
    {
        if (thing.Item is { GivesWay: true } or { IsSlender: true } or { Role: Role.Bush }) return false;
        if (!Oblong.Round(thing.At.OnMap(), Reach).IsCrossed(from, to)) return false;
        return Footing.Of(thing, thing.At.Y).Exists(footing => footing.IsTouched(from, to, clearance));
    }
}

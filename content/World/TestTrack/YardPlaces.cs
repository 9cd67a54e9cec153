/*
 * Fills the location manager for the test yard with its single homebase and its jump points.
 * Places are given as metres east and north of Yard.Middle, and At turns them into world
 * positions.
 */
namespace Kr.Content.World.TestTrack;

/// <summary>Where machines belong in the yard and round it.</summary>
internal static class YardPlaces
{
    public static void Set(KrLocationManager locations)
    {
        locations.initLocations = [Homebase()];
        locations.jumpPoints = [.. Row(-20, 20, 8, -8), .. Yard.RoadStops(250)];
    }

    /// <summary>
    /// The row ends at 9.5 stand widths, not 9: the spare half step keeps the tenth stand in the
    /// loop of Row should rounding push x a little too far.
    /// </summary>
    private static KrLocation Homebase() => new()
    {
        uid = "HomebaseEVO1",
        type = KrLocationType.Homebase,
        evoStage = KrEVOStage.EVO1,
        center = Yard.Middle,
        checkRadius = 60,
        bounds = [At(-34, -26), At(-34, 26), At(34, 26), At(34, -26)],
        jumpPoints = [.. Row(Yard.FirstStand, Yard.FirstStand + 9.5f * Yard.StandWidth, Yard.StandWidth, 16)],
    };

    /// <summary>Places side by side, each facing the gate.</summary>
    private static IEnumerable<KrPoint> Row(float west, float east, float step, float north)
    {
        for (float x = west; x <= east; x += step) yield return new(At(x, north), Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI));
    }

    private static Vector3 At(float east, float north) => Yard.Middle + new Vector3(east, 0.03f, north);
}

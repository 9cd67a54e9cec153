/*
 * Collects the sounds of a tile for TileData: local ones with a place and a reach, and the
 * atmosphere that lies over all of it. Local sounds come from things listed by name, from points
 * along the rivers and, in districts of courts, from doors in the streets. Always and Now make
 * sounds without a place, and At gives each its own copy with one. For the district and the heath,
 * only the middle of the tile is asked.
 */
using Kr.Content.Sounds;
using Kr.Sound;
using Kr.VisualFx;
using static Kr.Sound.KrLocalAmbientSoundData;

namespace Kr.Content.World;

/// <summary>What a tile sounds like: its things, its waters, and the noise of its town.</summary>
internal static class TileSounds
{
    private const string Places = "Sound/places/";

    /// <summary>Metres between two places at which a river is heard.</summary>
    private const float RiverStep = 70;

    /// <summary>
    /// Keyed by the item's exact name; a thing that isn't listed stays silent. The entries are
    /// shared by all tiles and have no place yet, so they must go through At and not be changed
    /// themselves.
    /// </summary>
    private static readonly Dictionary<string, KrLocalAmbientSoundData> ofThings = new()
    {
        ["Church"] = Now(Places + "bell", 140, 300, 420, volume: 0.8f),
        ["Minster"] = Now(Places + "bell", 140, 300, 420, volume: 0.8f),
        ["Fountain"] = Always(CountrySounds.Fountain, 45),
        ["Windmill"] = Always("Sound/ambience/atmospheres/wind", 90),
        ["WindTurbine"] = Always("Sound/ambience/atmospheres/wind", 130),
        ["Stall"] = Always(Places + "murmur", 50, DayOnly),
        ["BoxCrane"] = Now(Places + "gull", 12, 45, 260, DayOnly),
        ["PortalCrane"] = Now(Places + "gull", 15, 60, 240, DayOnly),
        ["BargeBulk"] = Now(Places + "ship_horn", 120, 400, 700, volume: 0.6f),
        ["BargeBoxes"] = Now(Places + "ship_horn", 150, 500, 700, volume: 0.6f),
        ["Barn0"] = Now(Places + "cow", 40, 140, 160, DayOnly),
        ["Barn1"] = Now(Places + "cow", 40, 140, 160, DayOnly),
        ["Furnace"] = Always(Places + "furnace", 170),
    };

    private const KrVisualFxSystem.DayOrNight DayOnly = KrVisualFxSystem.DayOrNight.Day;

    public static List<KrLocalAmbientSoundData> Of(Tile tile, Oblong area)
    {
        List<KrLocalAmbientSoundData> sounds = [];
        foreach (Thing thing in tile.Things.DistinctBy(static thing => thing.Item)) // two fountains side by side are one to the ear
            if (area.Contains(thing.At.OnMap()) && ofThings.TryGetValue(thing.Item.Name, out KrLocalAmbientSoundData? sound))
                sounds.Add(At(thing.At + new Vector3(0, 3, 0), sound));
        // Points are counted from the river's source, not from the tile's edge, so they stay 70 m
        // apart along the course across tiles. A course of 200 m is heard at 0, 70 and 140, each
        // point in the tile that contains it.
        foreach (Line river in Landscape.Courses)
            for (float along = 0; along < river.Length; along += RiverStep)
                if (area.Contains(river.At(along))) sounds.Add(At(river.At(along).At(Plan.WaterLevel), Always(CountrySounds.Stream, 60)));
        if (Landscape.DistrictAt(area.Middle)?.Fabric.Grounds == Grounds.Courts) sounds.AddRange(OfStreets(tile, area));
        return sounds;
    }

    /// <summary>In front of some houses somebody comes and goes, each time with the same sound at the same door.</summary>
    private static IEnumerable<KrLocalAmbientSoundData> OfStreets(Tile tile, Oblong area)
    {
        const int Doors = 12;
        const float Height = 1.5f, Reach = 130, Volume = 0.8f;
        Thing[] houses = Array.FindAll(tile.Things, thing => thing.Item.Role == Role.Building && area.Contains(thing.At.OnMap()));
        // Spreads the doors over the list of houses: 30 houses give a step of 2, so houses 0, 2
        // and so on up to 22 are used. With fewer than 24 the step is 1, and Math.Max keeps it
        // there when the division gives 0. The start in the list of events depends only on the
        // tile's middle, which is why a door keeps its sound; the absolute value keeps the
        // remainder below from being negative.
        int step = Math.Max(1, houses.Length / Doors), first = (int)MathF.Abs(area.Middle.X + area.Middle.Y);
        // The second condition holds the number at 12 where the division was rounded down: 23
        // houses with a step of 1 would otherwise all get a sound.
        for (int i = 0; i * step < houses.Length && i < Doors; i++)
        {
            // Each door moves on by five entries and wraps round at the end of the list.
            string sound = StreetSounds.Events[(first + i * 5) % StreetSounds.Events.Length];
            KrLocalAmbientSoundData now = At(houses[i * step].At + new Vector3(0, Height, 0), Now(sound, 14, 50, Reach, DayOnly, Volume));
            // Changing it is harmless to others, as Now and At have just made this sound for one
            // door.
            now.rolloffMode = RollOff.Linear; // streets carry it along their walls
            yield return now;
        }
    }

    /// <summary>Whoever drives from the fields into a town hears the birds give way to it.</summary>
    public static KrGlobalAmbientSoundData AtmosphereOf(Oblong area) => Landscape.DistrictAt(area.Middle)?.Fabric switch
    {
        { Grounds: Grounds.Yards } => new(CountrySounds.HarbourByDay, CountrySounds.HarbourByNight),
        { Grounds: Grounds.Courts } fabric when fabric.Main == RoadKind.Avenue => new(CountrySounds.CityByDay, CountrySounds.CityByNight),
        { Grounds: Grounds.Courts } => new(CountrySounds.TownByDay, CountrySounds.TownByNight),
        null when Landscape.HeathAt(area.Middle) > 0.3f => new(NatureSounds.HeathByDay, CountrySounds.VillageByNight),
        _ => new(CountrySounds.VillageByDay, CountrySounds.VillageByNight),
    };

    /// <summary>
    /// A loop, heard by day and night unless a time is given. It sets no volume, so the type's own
    /// default holds.
    /// </summary>
    private static KrLocalAmbientSoundData Always(string path, float reach,
        KrVisualFxSystem.DayOrNight time = KrVisualFxSystem.DayOrNight.DayAndNight) => new()
        {
            resourcePath = path,
            playMode = PlayMode.Loop,
            activeTime = time,
            rolloffDistance = reach,
            minInterval = 0.5f,
            maxInterval = 2, // it goes on as soon as somebody comes back
        };

    /// <summary>
    /// A single sound repeated at intervals between from and to, so from must not exceed to. Reach
    /// is a distance, not a time, though it follows them in the list of arguments.
    /// </summary>
    private static KrLocalAmbientSoundData Now(string path, float from, float to, float reach,
        KrVisualFxSystem.DayOrNight time = KrVisualFxSystem.DayOrNight.DayAndNight, float volume = 1) => new()
        {
            resourcePath = path,
            playMode = PlayMode.OneShotInterval,
            activeTime = time,
            rolloffDistance = reach,
            minInterval = from,
            maxInterval = to,
            volume = volume,
        };

    /// <summary>
    /// Copies the sound before placing it, so one entry of ofThings can serve many places.
    /// </summary>
    private static KrLocalAmbientSoundData At(Vector3 place, KrLocalAmbientSoundData sound) => sound with { position = place };
}

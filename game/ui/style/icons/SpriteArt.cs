namespace Kr.UI;

/// <summary>
/// Finds the drawing for every name of the sprite list. What has none of its own shows its kind: a crane, a load, a plate.
/// </summary>
internal static class SpriteArt
{
    /// <summary>The first word that a name contains decides.</summary>
    private static readonly (string Word, string Icon)[] kinds =
    [
        ("Excavator", "Icons_Excavator"), ("Backhoe", "Icons_Excavator"), ("Loader", "Icons_FrontLoader"), ("Dozer", "Icons_DozerBlade"),
        ("Grader", "Icons_DozerBlade"), ("Paver", "Icons_Paving"), ("Planer", "Icons_Milling"),
        ("AsphaltCompactor", "Icons_CompactAsphalt"), ("Roller", "Icons_CompactAsphalt"), ("Compactor", "Icons_CompactSoil"),
        ("ConcreteMixer", "Icons_ConcreteMixer"), ("ConcretePump", "Icons_ConcretePump"), ("TowerCrane", "Icons_Hook"),
        ("MobileCrane", "Icons_Crane"), ("AsphaltDumper", "Icons_AsphaltTransport"), ("Dumper", "Icons_BulkTransport"),
        ("Truck", "Icons_BulkTransport"), ("Tractor", "Icons_Vehicle_Transport"), ("RotaryDrill", "Icons_ProgressSetDrillingPipe"),
        ("SUV", "Icons_Vehicle"), ("MovementComponent_Arrow", "Icons_Arrow"), ("Icons_", "Icons_Manufacturer"), // makers' badges
        ("x64_", "Icons_Cargo_World"), // every other picture of this size is a piece of cargo
    ];

    private static readonly Dictionary<string, Sprite?> found = [];

    public static Sprite? Find(string name)
    {
        if (!found.TryGetValue(name, out Sprite? sprite)) found[name] = sprite = Make(name);
        return sprite;
    }

    private static Sprite? Make(string name)
    {
        if (name == nameof(KrSprite.None)) return null;
        if (Icons.Exists(name)) return Icons.Find(name);
        if (name.Contains("Circle", StringComparison.Ordinal))
            return Sprite.Drawn(name, 100, 100, static pen => pen.Disc(50, 50, 50, pen.Color));
        if (name.Contains("Rect", StringComparison.Ordinal) || name.Contains("Bar_", StringComparison.Ordinal)) return Plate(name);
        foreach (var (word, icon) in kinds) if (name.Contains(word, StringComparison.Ordinal)) return Icons.Find(icon);
        return Plate(name);
    }

    private static Sprite Plate(string name) => Sprite.Drawn(name, 100, 100, static pen => pen.Fill(pen.Area, pen.Color, Kit.Corner));
}

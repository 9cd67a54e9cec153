namespace Kr.UI;

/// <summary>
/// All icons of the game, by the names of the sprite list. "x30_Icons_Money" and "x50_Icons_Money" are the same drawing: it takes any
/// colour and stays sharp at any size.
/// </summary>
public static partial class Icons
{
    // Made when first asked for: the tables stand in several files, whose fields are set in no certain order.
    private static Dictionary<string, Action<IconPen>>[] Drawings => field ??= [machines, places, general, inputs];

    private static Dictionary<string, string> Twins => field ??= FindTwins();

    private static readonly Dictionary<string, Shape> shapes = [];
    private static readonly Dictionary<string, Sprite> sprites = [];

    /// <summary>The icon of this name; null and one log line when there is none.</summary>
    public static Sprite? Find(string name)
    {
        if (ControlIcons.IsControl(name)) return ControlIcons.Find(name); // never kept: the player may change the device
        if (sprites.TryGetValue(name, out Sprite? known)) return known;
        if (GamepadIcons.HasWord(name)) return GamepadIcons.Find(name);
        if (GamepadIcons.Find(name) is { } icon) return sprites[name] = icon;
        if (!Exists(name))
        {
            Log.Warning($"There is no icon \"{name}\".");
            return null;
        }
        return sprites[name] = Sprite.FromShape(name, ShapeOf(name), IconPen.Grid);
    }

    public static bool Exists(string name) =>
        ControlIcons.IsControl(name) || sprites.ContainsKey(name) || GamepadIcons.Find(name) is not null
            || DrawingOf(Key(name)) is not null;

    internal static Shape ShapeOf(string name)
    {
        string key = Key(name);
        if (shapes.TryGetValue(key, out Shape? known)) return known;
        var pen = new IconPen();
        DrawingOf(key)!(pen);
        return shapes[key] = pen.Shape;
    }

    private static Action<IconPen>? DrawingOf(string key)
    {
        foreach (var set in Drawings) if (set.TryGetValue(key, out var drawing)) return drawing;
        return null;
    }

    /// <summary>Leaves out the size that a name begins with, and follows it to the drawing it shares.</summary>
    private static string Key(string name)
    {
        string key = name.Length > 1 && name[0] == 'x' && char.IsAsciiDigit(name[1]) ? name[(name.IndexOf('_') + 1)..] : name;
        return Twins.GetValueOrDefault(key, key);
    }

    private static Dictionary<string, string> FindTwins()
    {
        var found = new Dictionary<string, string>();
        foreach (var (drawing, names) in twins) foreach (string name in names) found[name] = drawing;
        return found;
    }
}

using Kr.UI;

namespace Kr;

/// <summary>One change to the game, as its makers note it down.</summary>
public sealed class KrChangeLogEntry
{
    private const string ResourceFolder = "Resources/";
    private const long None = -1;

    /// <summary>The record that a tool works on.</summary>
    private static long selectedID;

    private static readonly Color[] officialColors =
    [
        Color.White, KrUIHelper.COLOR_BLUE, new(1, 0.5f, 0), KrUIHelper.COLOR_GREEN, KrUIHelper.COLOR_RED, KrUIHelper.COLOR_YELLOW,
    ];

    /// <summary>Only a picture below a folder of resources can be shown.</summary>
    public string iconPath = "";
    public long id;
    public string author = "";
    public string description = "Fill Text";
    public string title = "Header";
    public string category = "";
    public string date = "xx\nXXX";
    public int colorID;

    /// <summary>The change can be seen at <see cref="Location"/>.</summary>
    public bool hasLocation;
    public Vector3 Location;
    public bool isHidden;

    private Sprite? icon;

    public KrChangeLogEntry() { }

    public KrChangeLogEntry(KrChangeLogEntry other)
    {
        iconPath = other.iconPath;
        id = other.id;
        author = other.author;
        description = other.description;
        title = other.title;
        category = other.category;
        date = other.date;
        colorID = other.colorID;
        hasLocation = other.hasLocation;
        Location = other.Location;
    }

    [System.Text.Json.Serialization.JsonIgnore]
    public bool IsSelected { get => id == selectedID; set => selectedID = value ? id : None; }

    public Color GetColor()
    {
        if (colorID >= 0 && colorID < officialColors.Length) return officialColors[colorID];
        Log.Warning("ColorID not defined!");
        return new(1, 0, 1);
    }

    /// <summary>Null when there is none.</summary>
    public Sprite? GetIconAsSprite()
    {
        iconPath = iconPath.Replace('\\', '/');
        int start = iconPath.IndexOf(ResourceFolder, StringComparison.Ordinal);
        return start < 0 ? null : icon ??= Pictures.Find(Path.ChangeExtension(iconPath[(start + ResourceFolder.Length)..], null));
    }
}

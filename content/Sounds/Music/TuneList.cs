namespace Kr.Content.Sounds.Music;

/// <summary>
/// Pieces by the folders in which the game looks for them: "start", "menu", "explorer/EVO1" and so on, "night", "site/DEFAULT" with "calm"
/// beside it, "success". A new piece is a new class of this kind in a file of its own.
/// </summary>
public abstract class TuneList
{
    private const string Folder = "Sound/music/";

    protected abstract IEnumerable<(string Path, Func<SoundClip> Make)> Pieces { get; }

    /// <summary>Every piece of the game.</summary>
    public static IEnumerable<(string Path, Func<SoundClip> Make)> All =>
        from type in typeof(TuneList).Assembly.GetTypes()
        where type.IsSubclassOf(typeof(TuneList)) && !type.IsAbstract
        from piece in ((TuneList)Activator.CreateInstance(type)!).Pieces
        select (Folder + piece.Path, piece.Make);

    public static void Register()
    {
        foreach (var (path, make) in All) Resources.Register<SoundClip>(path, make);
    }
}

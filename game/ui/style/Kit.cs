namespace Kr.UI;

/// <summary>
/// Builds interface objects in the game's look below one object. Places are areas of the page, which is 1920 by 1080 units large and
/// whose upper left corner is (0, 0); they mean the same inside a plate or group, so a page can be cut up once and filled piece by piece.
/// </summary>
public readonly partial struct Kit(SceneObject parent, Area area)
{
    public const float Corner = 6;

    /// <summary>Height of a button: 48 pixels on a 720-line screen, so that a finger fits.</summary>
    public const float ButtonHeight = 72;

    /// <summary>What every screen shows at least.</summary>
    public static readonly Area Frame = new(0, 0, 1920, 1080);

    /// <summary>Margins of a full page. Twelve columns of 122 units with gaps of 24 fit between them.</summary>
    public static Area Page => new(96, 56, 1728, 968);

    /// <summary>New things become children of this object.</summary>
    public SceneObject Parent { get; } = parent;

    /// <summary>The place of the parent on the page.</summary>
    public Area Area { get; } = area;

    /// <summary>
    /// Builds a page on a canvas. Its middle is always in the middle of the screen; wider and higher screens show more around it.
    /// </summary>
    public static Kit On(SceneObject canvas)
    {
        SceneObject frame = canvas.AddChild("Frame");
        frame.UiRect.Pin(new(0.5f), new(0.5f), Vector2.Zero, new(Frame.Width, Frame.Height));
        return new(frame, Frame);
    }

    /// <summary>Makes a root canvas that shows at least the whole frame.</summary>
    public static SceneObject NewCanvas(string name, int order = 0)
    {
        SceneObject root = UiRect.Create(name);
        root.Add<Canvas>(c => c.Order = order);
        root.Add<CanvasScaler>();
        return root;
    }

    /// <summary>An object at a place of the page.</summary>
    public SceneObject Place(string name, Area at)
    {
        SceneObject made = Parent.AddChild(name);
        made.UiRect.Cover(at with { X = at.X - Area.X, Y = at.Y - Area.Y });
        return made;
    }

    private T Place<T>(string name, Area at) where T : Component, new() => Place(name, at).Add<T>();

    /// <summary>Things that are moved, faded or switched together.</summary>
    public Kit Group(Area at, string name = "Group")
    {
        SceneObject group = Place(name, at);
        group.Add<CanvasGroup>();
        return new(group, at);
    }

    /// <summary>
    /// A piece held by one point of the canvas, for what belongs to an edge or corner of the screen: anchor (0, 1) is the upper left.
    /// Its own area begins at (0, 0).
    /// </summary>
    public static Kit Pinned(SceneObject canvas, string name, Vector2 anchor, float width, float height, float across = 40, float down = 40)
    {
        SceneObject piece = canvas.AddChild(name);
        Vector2 inwards = new(anchor.X > 0.6f ? -across : anchor.X < 0.4f ? across : 0,
            anchor.Y > 0.6f ? -down : anchor.Y < 0.4f ? down : 0);
        piece.UiRect.Pin(anchor, anchor, inwards, new(width, height));
        piece.Add<CanvasGroup>();
        return new(piece, new(0, 0, width, height));
    }

    /// <summary>Builds inside something that was made before, for instance a button or an object in a list.</summary>
    public static Kit In(SceneObject thing) => new(thing, new(0, 0, thing.UiRect.Size.X, thing.UiRect.Size.Y));

    /// <summary>Builds inside a plate of this kit, at the same places of the page.</summary>
    public Kit In(Component thing, Area at) => new(thing.Object, at);

    public CanvasGroup Fader => Parent.GetOrAdd<CanvasGroup>();
}

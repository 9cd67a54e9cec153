namespace Kr.UI;

/// <summary>A plate as large as its text: over the moving world it lies at the upper edge, between the HUD's panels.</summary>
public sealed class NoticePlate : UiComponent, ILateFrameHook
{
    /// <summary>Units of the text in a plate that has the middle to itself.</summary>
    private const float MostWidth = 1000;

    private const int PaddingLeft = 36, PaddingRight = 28;

    private const float Gap = 12;

    private LayoutElement room = null!;
    private bool isOverWorld;
    private float roomWhenFitted;

    /// <summary>Units of the text over the world.</summary>
    private float mostOverWorld = MostWidth;

    /// <summary>Over the world it lies below this one, while there is one.</summary>
    internal NoticePlate? Upper { get; set; }

    public KrUIText Label { get; private set; } = null!;

    /// <summary>Builds a plate. The place is a point of the parent, from (0, 0) at the lower left to (1, 1).</summary>
    public static NoticePlate Build(SceneObject parent, Vector2 place, float up, Color stripe, float mostOverWorld = MostWidth)
    {
        Image plate = parent.AddChild<Image>("Plate");
        plate.Color = Palette.DarkGlass;
        plate.Corner = Kit.Corner;
        plate.UiRect.Pin(place, place, new(0, up), new(400, 80));
        plate.Object.Add<HorizontalLayout>(l => l.Padding = new Padding(PaddingLeft, PaddingRight, 20, 20));
        plate.Object.Add<FitToContent>(f => f.Width = true);
        Image edge = plate.Object.AddChild<Image>("Stripe");
        edge.Color = stripe;
        edge.Corner = Kit.Corner;
        edge.IsPointerTarget = false;
        edge.Object.Add<LayoutElement>(e => e.IsIgnored = true);
        edge.UiRect.AnchorMin = Vector2.Zero;
        edge.UiRect.AnchorMax = new(0, 1);
        edge.UiRect.Pivot = new(0, 0.5f);
        edge.UiRect.OffsetMin = Vector2.Zero;
        edge.UiRect.OffsetMax = new(10, 0);
        return plate.Object.Add<NoticePlate>(n =>
        {
            n.mostOverWorld = mostOverWorld;
            n.BuildLabel();
        });
    }

    /// <summary>
    /// Lets it lie at a point of its parent, and so far from there. A solid plate can be read over cards and pictures, too.
    /// </summary>
    public void MoveTo(Vector2 place, Vector2 way, bool isSolid = false)
    {
        isOverWorld = false;
        UiRect.LocalScale = Vector3.One;
        UiRect.Pin(place, place, way, UiRect.Size);
        Get<Image>()!.Color = isSolid ? Palette.Raised.WithAlpha(1) : Palette.DarkGlass;
    }

    /// <summary>Lets it lie where the HUD has room for hints.</summary>
    public void MoveOverWorld()
    {
        bool hadMoreRoom = !isOverWorld;
        isOverWorld = true;
        if (hadMoreRoom && Label.Content.Length > 0) Fit();
        Get<Image>()!.Color = Palette.DarkGlass;
    }

    /// <summary>The plate above grows and goes, and the player may put the map away.</summary>
    void ILateFrameHook.OnLateFrame() { if (isOverWorld) FindPlace(); }

    /// <summary>In the middle of the screen, or as near to it as the panels let it.</summary>
    private void FindPlace()
    {
        if (FindRoom() != roomWhenFitted) Fit(); // the window has another size now
        (float left, float right, float top) = Room;
        float half = UiRect.Size.X * Growth / 2, middle = UiRect.ParentRect!.Size.X / 2;
        float x = left + half > right - half ? (left + right) / 2 : Math.Clamp(middle, left + half, right - half);
        if (Upper && Upper.IsActiveAndEnabled && Upper.isOverWorld) top = Upper.LowerEdge + Gap;
        if (UiRect.AnchoredPosition == new Vector2(x, -top) && UiRect.Pivot == upperEdge && UiRect.LocalScale.X == Growth) return;
        UiRect.LocalScale = new(Growth);
        UiRect.Pin(new(0, 1), upperEdge, new(x, -top), UiRect.Size);
    }

    private static readonly Vector2 upperEdge = new(0.5f, 1);

    private float LowerEdge => -UiRect.AnchoredPosition.Y + UiRect.Size.Y * Growth;

    /// <summary>It grows with the HUD, but less than the player's size of the interface says.</summary>
    internal static float Growth => float.Lerp(1, KrUICanvasScaler.PlayersScale, 0.5f);

    private void BuildLabel()
    {
        NoticeText text = Object.AddChild<NoticeText>("Text");
        text.LetPress();
        Label = text;
        Lettering.Body.ApplyTo(Label);
        Label.Color = Palette.Text;
        Label.IsBalanced = true;
        Label.BoldColors = true;
        room = Label.Object.Add<LayoutElement>();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        EventSystem.DeviceChanged.Add(OnDeviceChanged);
        ControlIcons.CrossChanged.Add(ShowOtherControls);
    }

    protected override void OnDisable()
    {
        EventSystem.DeviceChanged.Remove(OnDeviceChanged);
        ControlIcons.CrossChanged.Remove(ShowOtherControls);
        base.OnDisable();
    }

    private void OnDeviceChanged(UsedDevice device) => ShowOtherControls();

    /// <summary>The controls that the text names may need more room now.</summary>
    private void ShowOtherControls()
    {
        if (!ControlIcons.AreIn(Label.Content)) return;
        Label.ReadAnew();
        Fit();
    }

    public void Fill(string text)
    {
        Label.Content = text;
        Fit();
    }

    /// <summary>Longer texts take several lines.</summary>
    private void Fit()
    {
        roomWhenFitted = FindRoom();
        float width = MathF.Min(Label.PreferredWidth + 1, isOverWorld ? MathF.Min(mostOverWorld, roomWhenFitted) : MostWidth);
        if (Label.PreferredWidth > width) width = FindNarrowest(width);
        room.SetWidth(width);
    }

    /// <summary>Beside the lower one stands the arrow of the way.</summary>
    private (float Left, float Right, float Top) Room
    {
        get
        {
            (float left, float right, float top) = KrUIHUDController.RoomForHints;
            return (Upper ? left + KrUIHUDController.WidthOfWay : left, right, top);
        }
    }

    private float FindRoom()
    {
        (float left, float right, _) = Room;
        return MathF.Min(MostWidth, (right - left) / Growth - PaddingLeft - PaddingRight);
    }

    /// <summary>Several lines fill the plate evenly.</summary>
    private float FindNarrowest(float width)
    {
        const float Step = 16;
        float height = Label.HeightAt(width);
        while (Label.HeightAt(width - Step) <= height && Label.FitsLinesOf(width - Step)) width -= Step;
        return width;
    }
}

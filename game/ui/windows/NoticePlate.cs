namespace Kr.UI;

/// <summary>A plate over the moving world, as large as its text.</summary>
public sealed class NoticePlate : UiComponent
{
    /// <summary>Units of the text in a plate that has the middle to itself.</summary>
    public const float MostWidth = 1000;

    private LayoutElement room = null!;
    private float growth = 1, mostWidth = MostWidth;

    public KrUIText Label { get; private set; } = null!;

    /// <summary>Builds a plate. The place is a point of the parent, from (0, 0) at the lower left to (1, 1).</summary>
    public static NoticePlate Build(SceneObject parent, Vector2 place, float up, Color stripe)
    {
        Image plate = parent.AddChild<Image>("Plate");
        plate.Color = Palette.DarkGlass;
        plate.Corner = Kit.Corner;
        plate.UiRect.Pin(place, place, new(0, up), new(400, 80));
        plate.Object.Add<HorizontalLayout>(l => l.Padding = new Padding(36, 28, 20, 20));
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
        return plate.Object.Add<NoticePlate>(n => n.BuildLabel());
    }

    /// <summary>Moves it to another point of its parent. A solid plate can be read over cards and pictures, too.</summary>
    public void MoveTo(Vector2 place, float up, bool isSolid)
    {
        UiRect.AnchorMin = UiRect.AnchorMax = UiRect.Pivot = place;
        UiRect.AnchoredPosition = new(0, up);
        Get<Image>()!.Color = isSolid ? Palette.Raised.WithAlpha(1) : Palette.DarkGlass;
    }

    /// <summary>Over the world a notice grows with the dashboard, which is less than the rest of the HUD. It never becomes wider.</summary>
    public void GrowWithHud(bool isOverWorld)
    {
        growth = isOverWorld ? GrowthOfDashboard : 1;
        UiRect.LocalScale = new(growth);
    }

    /// <summary>1 at the usual size of the interface.</summary>
    internal static float GrowthOfDashboard => float.Lerp(1, KrUICanvasScaler.PlayersScale, 0.5f);

    private void BuildLabel()
    {
        Label = Object.AddChild<KrUIText>("Text");
        Lettering.Body.ApplyTo(Label);
        Label.Color = Palette.Text;
        Label.IsBalanced = true;
        Label.BoldColors = true;
        Label.IsPointerTarget = false;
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

    /// <param name="most">Units that the text may take; longer ones take several lines.</param>
    public void Fill(string text, float most = MostWidth)
    {
        mostWidth = most;
        Label.Content = text;
        Fit();
    }

    private void Fit()
    {
        float width = MathF.Min(Label.PreferredWidth + 1, mostWidth / growth);
        if (Label.PreferredWidth > width) width = FindNarrowest(width);
        room.SetWidth(width);
    }

    /// <summary>Several lines fill the plate evenly.</summary>
    private float FindNarrowest(float width)
    {
        const float Step = 16;
        float height = Label.HeightAt(width);
        while (Label.HeightAt(width - Step) <= height) width -= Step;
        return width;
    }
}

namespace Kr.UI;

/// <summary>
/// Places the HUD's parts in every size of the interface. What tells something lies along the upper edge: the company at the left, the ways
/// to elsewhere, the dashboard and the map at the right, and hints between them. The controls for both hands have the lower corners. So the
/// middle of the picture is free down to its lower edge: there the machine works.
/// </summary>
public sealed class HudLayout : UiComponent
{
    private const float Edge = 32, Gap = 12, MapSize = 340;

    /// <summary>From the middle of one of the round buttons at the right to the next, and the width of all.</summary>
    public const float StepOfViews = 96, ViewsWidth = 4 * StepOfViews + 88;

    /// <summary>How far the company's money and the mission reach from the left, and their buttons down.</summary>
    private const float CompanyWidth = 620, CompanyHeight = 235;

    /// <summary>Size of the panels at the usual size of the interface, and at the largest one, where less fits between the edges.</summary>
    private const float PanelSize = 0.85f, LeastPanelSize = 0.65f;

    /// <summary>Height of the canvas at the largest size of the interface.</summary>
    private const float LeastHeight = 617;

    /// <summary>Size of the controls for both hands. It never changes under a pointer that is about to take hold of one.</summary>
    private const float HandSize = 0.8f;

    /// <summary>On a lower canvas the controls grow less than the rest, to leave room between them.</summary>
    private const float HeightForHands = 980;

    /// <summary>A narrower place between the panels would break hints into many lines.</summary>
    private const float LeastRoomForHints = 280;

    /// <summary>Height of the dashboard of a machine with a blade, which tells the most.</summary>
    private const float DashboardHeight = 210;

    /// <summary>Height of a hint in a single line.</summary>
    private static float HintHeight => 80 * NoticePlate.Growth / KrUICanvasScaler.PlayersScale;

    public UiRect company = null!, map = null!, views = null!, dashboard = null!, leftHand = null!, rightHand = null!;

    public WaySign way = null!;

    public HudHelp help = null!;

    /// <summary>What lies along the upper edge.</summary>
    internal UiRect[] Panels { get; private set; } = [];

    private float keyScale = 1;

    /// <summary>Where hints lie: from one edge to the other, and down from the upper edge of the screen.</summary>
    internal (float Left, float Right, float Top) RoomForHints => isBetween
        ? room
        : room with { Top = MathF.Max(belowCompanyNow, SeenEdge) + Gap };

    private (float Left, float Right, float Top) room;
    private bool isBetween;
    private float belowCompanyNow;

    private float SeenEdge => MathF.Max(-dashboard.AnchoredPosition.Y + dashboard.Size.Y * dashboard.LocalScale.Y,
        KrUIHUDController.Instance && !KrUIHUDController.Instance.IsSeen(map) ? 0 : Edge + MapSize * map.LocalScale.Y);

    /// <summary>From the upper edge down to below the map and all that lies beside it.</summary>
    internal float LowerEdgeOfViews { get; private set; }

    /// <summary>No panel and no control ever lies here, whatever the player drives. In canvas units from the lower left.</summary>
    internal Rect FreePart
    {
        get
        {
            float size = leftHand.LocalScale.X, lines = Edge + help.UiRect.Size.X * help.UiRect.LocalScale.X;
            float left = MathF.Max(lines, Reach(leftHand, fromRight: false) * size) + Gap;
            float right = UiRect.Size.X - Reach(rightHand, fromRight: true) * size - Gap;
            return new(left, 0, right - left, UiRect.Size.Y - MathF.Max(LowerEdgeOfViews, RoomForHints.Top + HintHeight));
        }
    }

    protected override void OnEnable()
    {
        Panels = [company, views, dashboard, map];
        Arrange();
    }

    protected override void OnResized() => Arrange();

    /// <summary>Places everything anew. Must be called whenever the controls on the screen have changed.</summary>
    public void Arrange()
    {
        float width = UiRect.Size.X, height = UiRect.Size.Y;
        float growth = Math.Clamp((height - LeastHeight) / (Kit.Frame.Height - LeastHeight), 0, 1);
        float panels = float.Lerp(LeastPanelSize, PanelSize, growth);
        // The map shows as much as ever, and keeps its size on the screen.
        float maps = PanelSize * MathF.Min(1, height / Kit.Frame.Height);
        float besides = MapSize * maps + Gap; // also while the map is away: no button may go from under the pointer
        float roomForPanels = width - 2 * Edge - besides - Gap;
        panels = MathF.Min(panels, roomForPanels / (CompanyWidth + ViewsWidth)); // on a narrow screen they would meet
        company.LocalScale = new(panels);
        company.AnchoredPosition = new(Edge, -Edge);
        map.LocalScale = new(maps);
        map.AnchoredPosition = new(-Edge, -Edge);
        views.LocalScale = dashboard.LocalScale = new(panels);
        views.AnchoredPosition = new(-Edge - besides, -Edge);
        float belowViews = Edge + (views.Size.Y + KeyCap.Height / 2 + Gap) * panels;
        dashboard.AnchoredPosition = new(-Edge - besides, -belowViews);
        LowerEdgeOfViews = MathF.Max(belowViews + DashboardHeight * panels, Edge + MapSize * maps);

        float belowCompany = Edge + CompanyHeight * panels;
        PlaceHints(Edge + CompanyWidth * panels + Gap, width - Edge - besides - ViewsWidth * panels - Gap, belowCompany);
        PlaceHands(MathF.Min(1, height / HeightForHands));
        help.UiRect.AnchoredPosition = new(Edge, -belowCompany - Gap);
        help.Fit(height - belowCompany - 2 * Gap - Height(leftHand) * leftHand.LocalScale.X, panels);
    }

    /// <summary>Between the panels, or below them where that is too narrow. The way's arrow stands below the first hint.</summary>
    private void PlaceHints(float left, float right, float belowCompany)
    {
        isBetween = right - left >= LeastRoomForHints;
        belowCompanyNow = belowCompany;
        room = isBetween ? (left, right, Edge) : (Edge, UiRect.Size.X - Edge, MathF.Max(belowCompany, LowerEdgeOfViews) + Gap);
        way.UsualHeight = -RoomForHints.Top - HintHeight - Gap;
        way.UiRect.AnchoredPosition = new(isBetween ? left : UiRect.Size.X * 0.3f, way.UsualHeight);
    }

    /// <summary>The letters on the controls always grow with the rest.</summary>
    private void PlaceHands(float share)
    {
        leftHand.LocalScale = rightHand.LocalScale = new(HandSize * share);
        float scale = 1 / share;
        if (scale == keyScale) return;
        keyScale = scale;
        foreach (UiRect hand in (ReadOnlySpan<UiRect>)[leftHand, rightHand])
            foreach (KeyCap key in hand.Object.GetAllInChildren<KeyCap>(includeInactive: true)) key.UiRect.LocalScale = new(scale);
    }

    /// <summary>How far the controls of one hand reach up.</summary>
    private static float Height(UiRect hand)
    {
        float height = 0;
        for (int i = 0; i < hand.ChildCount; i++)
            if (hand.GetChild(i) is UiRect control && control.Object.ActiveSelf)
                height = MathF.Max(height, control.AnchoredPosition.Y + (1 - control.Pivot.Y) * control.Size.Y + KeyCap.Height / 2);
        return height;
    }

    /// <summary>How far the controls of one hand reach from their edge of the screen.</summary>
    private static float Reach(UiRect hand, bool fromRight)
    {
        float reach = 0;
        for (int i = 0; i < hand.ChildCount; i++)
        {
            if (hand.GetChild(i) is not UiRect control || !control.Object.ActiveSelf) continue;
            float x = control.AnchoredPosition.X, width = control.Size.X;
            reach = MathF.Max(reach, fromRight ? -x + control.Pivot.X * width : x + (1 - control.Pivot.X) * width);
        }
        return reach;
    }
}

namespace Kr.UI;

/// <summary>
/// Places the HUD's parts. When the player enlarges the interface, less fits between the edges: parts grow smaller, move or go.
/// </summary>
public sealed class HudLayout : UiComponent
{
    private const float Edge = 40, Gap = 12, MapSize = 340;

    /// <summary>From the middle of one of the four buttons below the map to the next, and the width of all.</summary>
    public const float StepOfViews = 96, ViewsWidth = 3 * StepOfViews + 88;

    /// <summary>How far the company's button and its money reach from the left.</summary>
    private const float Money = 540;

    /// <summary>The dashboard never reaches up to controls that begin so high.</summary>
    private const float AboveDashboard = 340;

    /// <summary>Size of the dashboard while it lies flat, and the least room between the controls of both hands for that.</summary>
    private const float FlatScale = 0.72f, RoomToLieFlat = 1000;

    public KrUIMinimap minimap = null!;
    public UiRect map = null!, views = null!, mission = null!, dashboard = null!, leftHand = null!, rightHand = null!;

    public HudHelp help = null!;

    /// <summary>Size of the controls for both hands, as a share of the usual one.</summary>
    public float HandSize { get; set; } = 1;

    /// <summary>No controls are shown.</summary>
    public bool IsViewFree { get; set; }

    /// <summary>From the upper edge down to below the map and the buttons at the right.</summary>
    public float LowerEdgeOfViews => MathF.Max(-views.AnchoredPosition.Y + views.Size.Y * views.LocalScale.Y,
        minimap.IsShown ? -map.AnchoredPosition.Y + map.Size.Y * map.LocalScale.Y : 0) + KeyCap.Height / 2;

    public float UpperEdgeOfDashboard => dashboard.AnchoredPosition.Y + dashboard.Size.Y * dashboard.LocalScale.Y;

    public float LowerEdgeOfMission => mission.Size.Y * mission.LocalScale.Y - mission.AnchoredPosition.Y;

    /// <summary>Stands to the right of the dashboard, when the machine has more than one state.</summary>
    public KrUIButton buttonSwitchState = null!;

    public TurningLayout dashboardRows = null!;

    private float keyScale = 1;

    protected override void OnEnable() => Arrange();

    protected override void OnResized() => Arrange();

    /// <summary>Places the on-screen controls anew. Must be called whenever they have changed.</summary>
    public void Arrange()
    {
        float height = UiRect.Size.Y;
        bool isNarrow = height < 960, isTight = height < 720, hasMap = minimap.IsShown;
        // The map keeps its size on the screen. The controls grow less than the rest, but not their letters.
        float mapScale = isNarrow ? height / Kit.Frame.Height : 1, handShare = isTight ? 0.7f : height < 800 ? 0.8f : 1;
        float handScale = HandSize * handShare, viewsScale = isTight ? 0.85f : 1;
        if (isNarrow && hasMap)
        {
            float roomForViews = UiRect.Size.X - 2 * (Edge + Gap) - Money - 16 - MapSize * mapScale;
            viewsScale = MathF.Min(viewsScale, roomForViews / ViewsWidth);
        }
        map.LocalScale = new(mapScale);
        views.LocalScale = new(viewsScale);
        ScaleKeys(1 / handShare);
        views.AnchoredPosition = !hasMap ? new(-Edge, -Edge)
            : isNarrow ? new(-Edge - MapSize * mapScale - 16, -Edge)
            : new(-Edge - (MapSize - ViewsWidth) / 2, -Edge - MapSize);
        leftHand.LocalScale = rightHand.LocalScale = new(handScale);
        help.Fit(height - HudHelp.Top - Height(leftHand) * handScale - Gap);
        float mapWidth = hasMap ? MapSize * mapScale : 0, viewsWidth = (ViewsWidth + (hasMap ? 0 : StepOfViews)) * viewsScale;
        PlaceMission(hasMap ? isNarrow ? mapWidth + 16 + viewsWidth : mapWidth : viewsWidth, mapWidth);
        PlaceDashboard(isNarrow ? 0.77f : 1, handScale);
    }

    private void ScaleKeys(float scale)
    {
        if (scale == keyScale) return;
        foreach (UiRect hand in (ReadOnlySpan<UiRect>)[leftHand, rightHand])
            foreach (KeyCap key in hand.Object.GetAllInChildren<KeyCap>(includeInactive: true))
            {
                key.UiRect.LocalScale = new(scale);
                keyScale = scale;
            }
    }

    /// <summary>Between the company and what is at the right; where that is too narrow, one row lower.</summary>
    private void PlaceMission(float besides, float besidesBelow)
    {
        const float Buttons = 310, Row = 118, Least = 0.7f, Low = 0.65f;
        float width = UiRect.Size.X, room = width - Money - besides - 2 * (Edge + Gap), scale = MathF.Min(1, room / mission.Size.X);
        bool isLow = scale < Least;
        if (isLow)
        {
            scale = Low;
            besides = besidesBelow;
        }
        float half = mission.Size.X * scale / 2;
        float left = Edge + Gap + (isLow ? Buttons : Money) + half;
        float right = width - Edge - Gap - besides - half;
        mission.LocalScale = new(scale);
        mission.AnchoredPosition = new(Math.Clamp(width / 2, left, MathF.Max(left, right)) - width / 2, isLow ? -Edge - Row : -Edge);
    }

    /// <summary>
    /// Flat along the lower edge, where it hides neither work nor the machine's rear. Where that is too narrow its rows lie below one
    /// another. It stands in the middle if there is room, else between the controls of both hands.
    /// </summary>
    private void PlaceDashboard(float uprightScale, float handScale)
    {
        float half = UiRect.Size.X / 2, button = buttonSwitchState.Object.ActiveSelf ? 112 : 0;
        float left = Reach(leftHand, fromRight: false) * handScale + Gap - half;
        float right = half - Reach(rightHand, fromRight: true) * handScale - Gap;
        bool isFlat = dashboardRows.IsRow = IsViewFree || right - left >= RoomToLieFlat;
        float width = dashboardRows.PreferredWidth;
        float scale = Math.Clamp((right - left) / (width + button), 0.5f, isFlat ? FlatScale : uprightScale), side = width * scale / 2;
        float least = left + side, most = right - side - button * scale;
        dashboard.LocalScale = new(scale);
        dashboard.AnchoredPosition = new(least > most ? (least + most) / 2 : Math.Clamp(0, least, most), dashboard.AnchoredPosition.Y);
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
            if (control.AnchoredPosition.Y - control.Pivot.Y * control.Size.Y - KeyCap.Height / 2 > AboveDashboard) continue;
            float x = control.AnchoredPosition.X, width = control.Size.X;
            reach = MathF.Max(reach, fromRight ? -x + control.Pivot.X * width : x + (1 - control.Pivot.X) * width);
        }
        return reach;
    }
}

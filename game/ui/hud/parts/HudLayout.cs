namespace Kr.UI;

/// <summary>Places the HUD's parts. When the player enlarges the interface, less fits between the edges: parts grow smaller, move or go.</summary>
public sealed class HudLayout : UiComponent
{
    private const float Edge = 40, Gap = 12, MapSize = 340, ViewsWidth = 296;

    /// <summary>The dashboard never reaches up to controls that begin so high.</summary>
    private const float AboveDashboard = 340;

    public KrUIMinimap minimap = null!;
    public UiRect map = null!, views = null!, mission = null!, dashboard = null!, leftHand = null!, rightHand = null!;

    public HudHelp help = null!;

    /// <summary>Stands to the right of the dashboard, when the machine has more than one state.</summary>
    public KrUIButton buttonSwitchState = null!;

    protected override void OnEnable() => Arrange();

    protected override void OnResized() => Arrange();

    /// <summary>Needed after each change of the controls on the screen.</summary>
    public void Arrange()
    {
        float height = UiRect.Size.Y;
        bool isNarrow = height < 960, isTight = height < 720, hasMap = minimap.IsShown && !isTight;
        float mapScale = isNarrow ? 0.75f : 1, handScale = isTight ? 0.7f : height < 800 ? 0.8f : 1;
        map.LocalScale = new(isTight ? 0 : mapScale);
        views.AnchoredPosition = !hasMap ? new(-Edge, -Edge)
            : isNarrow ? new(-Edge - MapSize * mapScale - 16, -Edge)
            : new(-Edge - (MapSize - ViewsWidth) / 2, -Edge - MapSize);
        leftHand.LocalScale = rightHand.LocalScale = new(handScale);
        help.Fit(height - HudHelp.Top - Height(leftHand) * handScale - Gap);
        PlaceMission(isNarrow && hasMap ? MapSize * mapScale + ViewsWidth + 80 : MapSize + 60);
        PlaceDashboard(isNarrow ? 0.77f : 1, handScale);
    }

    private void PlaceMission(float besides) =>
        mission.LocalScale = new(Math.Clamp((UiRect.Size.X - 2 * MathF.Max(460, besides)) / mission.Size.X, 0.7f, 1));

    /// <summary>In the middle if there is room, else between the controls of both hands.</summary>
    private void PlaceDashboard(float wantedScale, float handScale)
    {
        float half = UiRect.Size.X / 2, button = buttonSwitchState.Object.ActiveSelf ? 112 : 0;
        float left = Reach(leftHand, fromRight: false) * handScale + Gap - half, right = half - Reach(rightHand, fromRight: true) * handScale - Gap;
        float scale = Math.Clamp((right - left) / (dashboard.Size.X + button), 0.5f, wantedScale), side = dashboard.Size.X * scale / 2;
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

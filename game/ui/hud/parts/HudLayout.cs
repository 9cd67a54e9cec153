namespace Kr.UI;

/// <summary>Places the HUD's parts. When the player enlarges the interface, less fits between the edges: parts grow smaller, move or go.</summary>
public sealed class HudLayout : UiComponent
{
    private const float Edge = 40, MapSize = 340, ViewsWidth = 296, ViewsHeight = 88;

    public KrUIMinimap minimap = null!;
    public UiRect map = null!, views = null!, mission = null!, dashboard = null!, leftHand = null!, rightHand = null!;

    protected override void OnEnable() => Arrange();

    protected override void OnResized() => Arrange();

    public void Arrange()
    {
        float height = UiRect.Size.Y, width = UiRect.Size.X;
        bool isNarrow = height < 960, isTight = height < 720, hasMap = minimap.IsShown && !isTight;
        float mapScale = isNarrow ? 0.75f : 1;
        map.LocalScale = new(isTight ? 0 : mapScale);
        leftHand.LocalScale = rightHand.LocalScale = new(height < 800 ? 0.8f : 1);
        dashboard.LocalScale = new(isTight ? 0.6f : isNarrow ? 0.77f : 1);
        views.AnchoredPosition = !hasMap ? new(-Edge, -Edge)
            : isNarrow ? new(-Edge - MapSize * mapScale - 16, -Edge)
            : new(-Edge - (MapSize - ViewsWidth) / 2, -Edge - MapSize);
        float besides = MathF.Max(460, isNarrow && hasMap ? MapSize * mapScale + ViewsWidth + 80 : MapSize + 60);
        mission.LocalScale = new(Math.Clamp((width - 2 * besides) / mission.Size.X, 0.7f, 1));
        views.Height = ViewsHeight;
    }
}

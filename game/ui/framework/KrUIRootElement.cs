namespace Kr.UI;

/// <summary>Base of everything that has a canvas of its own: menus, HUD, map, windows.</summary>
public abstract class KrUIRootElement : KrBehaviour
{
    private Canvas? canvas;
    private KrUICanvasScaler? canvasScaler;

    public Canvas? AttachedCanvas => canvas ? canvas : canvas = Get<Canvas>();

    public KrUICanvasScaler? CanvasScaler => canvasScaler ? canvasScaler : canvasScaler = Get<KrUICanvasScaler>();

    /// <summary>
    /// Makes a canvas that keeps the whole page of the style kit in sight. Higher layers lie on top. One that follows the player's scale
    /// also keeps the player's distance from the screen's edges.
    /// </summary>
    public static SceneObject NewCanvas(string name, KrUILayer layer, bool followsPlayersScale = false)
    {
        SceneObject root = UiRect.Create(name);
        root.Add<Canvas>(c => c.Order = (int)layer);
        root.Add<KrUICanvasScaler>(s =>
        {
            s.uiScaleMode = KrUICanvasScaler.ScaleMode.ScaleWithScreenSize;
            s.screenMatchMode = KrUICanvasScaler.ScreenMatchMode.Expand;
            s.referenceResolution = new(Kit.Frame.Width, Kit.Frame.Height);
            s.hasCustomScaling = followsPlayersScale;
        });
        if (followsPlayersScale) root.Add<KrUISafeFrameArea>();
        return root;
    }

    /// <summary>A canvas on the screen needs no camera; one in the world is seen through this one.</summary>
    public void SetupCanvas(Camera? uiCamera)
    {
        if (AttachedCanvas is { } found && found) found.Camera = uiCamera;
        else Log.Error("UI Root Element: No canvas reference found, can't setup camera!", this);
    }
}

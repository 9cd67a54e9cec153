namespace Kr.UI;

/// <summary>Lies behind the pages of a menu: the world as the player has left it, blurred and dark.</summary>
public sealed class WorldBackdrop : Component
{
    /// <summary>The share of the world's brightness behind the menu.</summary>
    private const float Light = 0.27f;

    private RawImage picture = null!;

    public static WorldBackdrop Create(SceneObject canvas)
    {
        Image night = Kit.Backdrop(canvas);
        RawImage picture = night.Object.AddChild<RawImage>("World");
        picture.UiRect.Stretch();
        picture.Color = new(Light, Light, Light);
        picture.IsPointerTarget = false;
        return night.Object.Add<WorldBackdrop>(b => b.picture = picture);
    }

    /// <summary>Takes the picture. The menu switches the camera off after that.</summary>
    public void Take()
    {
        if (KrCameraManager.CurrentCamera is not { } camera) return;
        picture.Texture = BlurredScreen.OfWorld(camera);
    }
}

namespace Kr.UI;

public enum SpriteColor { Default = 0, Dark = 1, Light = 2 }

/// <summary>The icons of a gamepad's buttons, some of them also for bright or dark grounds.</summary>
public sealed class KrPlatformSpritesWrapper
{
    public sealed class SpriteConfig
    {
        public KrMenuControllerButtons button;
        public Sprite? xbox, xbox_light, xbox_dark, ps4, ps4_light, ps4_dark;
    }

    public SpriteConfig[] configs = [];

    /// <summary>A table of the drawn icons.</summary>
    public static KrPlatformSpritesWrapper OfDrawnIcons() => new()
    {
        configs = [.. Enum.GetValues<KrMenuControllerButtons>().Select(static button => new SpriteConfig
        {
            button = button, xbox = GamepadIcons.Find(button), xbox_dark = Icons.Find(GamepadIcons.NameOf(button) + "_dark"),
        })],
    };

    /// <summary>A button without an icon for this ground has the usual one.</summary>
    public Sprite? GetSprite(KrMenuControllerButtons button, SpriteColor clr)
    {
        if (Array.Find(configs, entry => entry.button == button) is not { } found) return null;
        return clr switch { SpriteColor.Light => found.xbox_light, SpriteColor.Dark => found.xbox_dark, _ => null } ?? found.xbox;
    }

    [Unused] public void Clear() => configs = [];
}

using Kr.VisualFx;

namespace Kr.UI;

/// <summary>Soft, small pictures of the game, to be drawn large behind windows and pages.</summary>
internal static class BlurredScreen
{
    private const int Height = 180, Iterations = 3;

    private static RenderTexture? target;

    private static int Width => Math.Max(1, (int)(Height * Display.Size.X / Display.Size.Y));

    /// <summary>The finished picture of this frame, with all that lies over the world; null in a game without a window.</summary>
    public static Texture? OfWindow() => Display.Capture(Target()) ? Soften(Target()) : null;

    /// <summary>The world alone, as a camera sees it now.</summary>
    public static Texture OfWorld(Camera camera)
    {
        RenderTexture? usual = camera.Target;
        camera.Target = Target();
        camera.Render();
        camera.Target = usual;
        return Soften(Target());
    }

    private static RenderTexture Target()
    {
        if (!target || target.Width != Width) target = new RenderTexture(Width, Height);
        return target;
    }

    private static Texture Soften(RenderTexture picture)
    {
        KrImageBlur.RenderTextureBlurFilter(picture, BlurType.GaussianBlur9x9, Iterations);
        var seen = new Texture(picture.Width, picture.Height, mips: false) { Wrap = TextureWrap.Clamp };
        picture.ReadInto(seen);
        for (int i = 3; i < seen.Pixels.Length; i += 4) seen.Pixels[i] = 255; // nothing shows through
        return seen;
    }
}

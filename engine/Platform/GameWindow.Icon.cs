using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Kr.Engine;

public sealed unsafe partial class GameWindow
{
    /// <summary>Shows this picture in the title bar and the list of running programs. Without the file the system's own stays.</summary>
    public void SetIcon(string path)
    {
        if (!File.Exists(path)) return;
        using SKCodec? codec = SKCodec.Create(path);
        if (codec is null) return;
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using SKBitmap picture = SKBitmap.Decode(codec, info);
        SDL_Surface* icon = SDL_CreateSurfaceFrom(info.Width, info.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, picture.GetPixels(),
            picture.RowBytes);
        SDL_SetWindowIcon(window, icon);
        SDL_DestroySurface(icon);
    }
}

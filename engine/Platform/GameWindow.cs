using System.Runtime.InteropServices;
using SDL;
using Silk.NET.OpenGL;
using SkiaSharp;
using static SDL.SDL3;

namespace Kr.Engine;

/// <summary>The window with its OpenGL 3.3 context, and the main loop. Skia draws in the same context.</summary>
public sealed unsafe partial class GameWindow : IDisposable
{
    /// <summary>Bytes of pictures and glyphs that the canvas keeps on the GPU: a page full of them on the largest screens.</summary>
    private const long CanvasMemory = 96 * 1024 * 1024;

    /// <summary>In points. In a smaller window nobody could read the interface.</summary>
    private const int LeastWidth = 1024, LeastHeight = 576;

    private readonly List<IPictureLayer> layers = [];
    private readonly HashSet<string> reported = [];
    private SDL_Window* window;
    private SDL_GLContextState* context;
    private SKSurface? surface;
    private readonly PadDevices pads;
    private readonly MotionSensor motion;
    private int drawnFrame = -1;
    private bool isDisposed;

    /// <summary>Opens the window, or throws a <see cref="StartException"/> that tells the player what is missing.</summary>
    public GameWindow(string title, int width, int height)
    {
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new StartException("The game found no screen to show its window on.", SDL_GetError() ?? "");
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8); // Skia clips with it
        const SDL_WindowFlags Flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE
            | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        window = SDL_CreateWindow(title, width, height, Flags);
        if (window != null) context = SDL_GL_CreateContext(window);
        if (context == null)
        {
            string detail = SDL_GetError() ?? "";
            Close();
            throw new StartException("The game needs a graphics card or driver with OpenGL 3.3.", detail);
        }
        Gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
        // X11's loader answers every name, also EGL's, with a stub that ends the process when Skia calls it.
        Skia = GRContext.CreateGl(
            GRGlInterface.Create(name => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name)));
        Skia.SetResourceCacheLimit(CanvasMemory);
        Device.GraphicsName = Gl.GetStringS(StringName.Renderer);
        Device.GraphicsVendor = Gl.GetStringS(StringName.Vendor);
        Device.GraphicsVersion = Gl.GetStringS(StringName.Version);
        Device.GraphicsMemory = ReadGraphicsMemory(Gl);
        Device.LargestTexture = Gl.GetInteger(GetPName.MaxTextureSize);
        Device.RenderTargets = Gl.GetInteger(GetPName.MaxDrawBuffers);
        ReadSize();
        pads = new PadDevices();
        motion = new MotionSensor();
        Display.Window = this;
        Keyboard.Layout = KeyMap.NameOf;
    }

    public GL Gl { get; }

    public GRContext Skia { get; }

    /// <summary>Size in pixels.</summary>
    public int Width { get; private set; }

    public int Height { get; private set; }

    /// <summary>The picture as a Skia surface; a new one after each change of the window's size.</summary>
    public SKSurface Surface => surface ??= SKSurface.Create(Skia,
        new GRBackendRenderTarget(Width, Height, 0, 8, new GRGlFramebufferInfo(0, (uint)SizedInternalFormat.Rgba8)),
        GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);

    /// <summary>Gives the window another size, as the player does by its frame. In points, which may be larger than pixels.</summary>
    public void Resize(int width, int height)
    {
        SDL_SetWindowSize(window, width, height);
        SDL_SyncWindow(window);
        TakeEvents();
        ReadSize();
    }

    /// <summary>Adds a layer in front of the others.</summary>
    public void Add(IPictureLayer layer)
    {
        layer.Start(this);
        layers.Add(layer);
    }

    /// <summary>Plays until the game quits, then shuts it down.</summary>
    public void Run()
    {
        using PosixSignalRegistration ended = PosixSignalRegistration.Create(PosixSignal.SIGTERM, SessionEnd.OnSignal),
            interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, SessionEnd.OnSignal),
            hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, SessionEnd.OnSignal),
            quit = PosixSignalRegistration.Create(PosixSignal.SIGQUIT, SessionEnd.OnSignal);
        SessionEnd.Watch(window);
        SDL_SetWindowMinimumSize(window, LeastWidth, LeastHeight);
        try { Play(); }
        catch
        {
            App.ShutDown(); // saves the player's work, whatever has broken
            throw;
        }
        App.ShutDown();
    }

    private void Play()
    {
        var pacer = new FramePacer(Clock.RealNow);
        while (!App.IsQuitting)
        {
            TakeEvents();
            // minimised: the game stands still
            if (App.IsPaused)
            {
                SDL_Delay(50);
                continue;
            }
            if (pacer.TimeLeft(Clock.RealNow) is var left and > 0)
            {
                SDL_DelayNS((ulong)(left * 1e9));
                TakeEvents();
            }
            var (count, length) = pacer.Take(Clock.RealNow, Display.FrameRate, Display.FramesPerPicture);
            Clock.Miss(pacer.Missed);
            for (; count > 1; count--)
            {
                GameLoop.Frame(length, isShown: false);
                GameLoop.EndFrame();
            }
            GameLoop.Frame(length);
            Draw();
            GameLoop.EndFrame();
            Show();
        }
    }

    /// <summary>Draws the layers. The picture is seen after <see cref="Show"/>.</summary>
    public void Draw()
    {
        ApplySettings();
        foreach (IPictureLayer layer in layers)
        {
            Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
            Gl.Viewport(0, 0, (uint)Width, (uint)Height);
            Skia.ResetContext();
            try { layer.Draw(Width, Height); }
            catch (Exception e) when (reported.Add(e.Message)) { Log.Exception(e, layer); }
            catch (Exception) { } // told already; a picture that fails will fail sixty times a second
            Gl.BindSampler(0, 0); // the one Skia leaves there would spoil the next layer's first texture
        }
        drawnFrame = Clock.Frame;
    }

    public void Show()
    {
        SDL_GL_SwapWindow(window);
        drawnFrame = -1;
    }

    /// <summary>Closes the window and frees what the layers hold.</summary>
    public void Dispose()
    {
        if (isDisposed) return;
        isDisposed = true;
        for (int i = layers.Count - 1; i >= 0; i--) layers[i].Stop();
        surface?.Dispose();
        Skia.Dispose();
        Gl.Dispose();
        Display.Window = null;
        pads.Dispose();
        motion.Dispose();
        Close();
    }

    private void Close()
    {
        if (context != null) SDL_GL_DestroyContext(context);
        if (window != null) SDL_DestroyWindow(window);
        context = null;
        window = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    private void ReadSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        if (width <= 0 || height <= 0) return;
        if ((width, height) != (Width, Height))
        {
            surface?.Dispose();
            surface = null;
        }
        Display.Width = width;
        Display.Height = height;
        Width = Display.Width;
        Height = Display.Height;
        float scale = SDL_GetWindowDisplayScale(window), density = SDL_GetWindowPixelDensity(window);
        Display.Dpi = 96 * (scale > 0 ? scale : 1);
        SDL_Rect safe;
        Display.SafeArea = SDL_GetWindowSafeArea(window, &safe)
            ? (new(safe.x * density, height - (safe.y + safe.h) * density), new(safe.w * density, safe.h * density))
            : (default, new(width, height));
    }

    /// <summary>In MB. Only some drivers tell, each kind in its own way.</summary>
    private static int ReadGraphicsMemory(GL gl)
    {
        const int DedicatedMemory = 0x9047, FreeTextureMemory = 0x87FC;
        const int KilobytesInMegabyte = 1024;
        Span<int> kilobytes = stackalloc int[4];
        if (gl.IsExtensionPresent("GL_NVX_gpu_memory_info")) gl.GetInteger((GetPName)DedicatedMemory, kilobytes);
        else if (gl.IsExtensionPresent("GL_ATI_meminfo")) gl.GetInteger((GetPName)FreeTextureMemory, kilobytes);
        return kilobytes[0] / KilobytesInMegabyte;
    }
}

using System.Diagnostics;
using Silk.NET.OpenGL;

namespace Kr.Engine;

/// <summary>Draws the scenes as their cameras see them.</summary>
public sealed unsafe partial class WorldPicture : IPictureLayer
{
    private readonly ViewList seen = new(), casters = new();
    private static readonly ShaderValue grading = "CC_Texture3D";

    private readonly Stopwatch clock = new();
    private GL gl = null!;
    private GlShaders shaders = null!;
    private GlMeshes meshes = null!;
    private GlTextures textures = null!;
    private GlInstances instances = null!;
    private GlRenderFrames frames = null!;
    private GlPaints paints = null!;
    private GlSky sky = null!;
    private GlShadows shadows = null!;
    private GlContactShade contactShade = null!;
    private GlSunSight sunSight = null!;
    private GlPace? pace;
    private GlTarget? picture;
    private GlFinish? finish;
    private GlWetGround? wetGround;
    private uint frameBlock, nothing;
    private int skySize, drawnFrame = -1;
    private bool isReady, hasBegun;   // the first picture shall not wait for the textures
    private bool rendersOnCpu;

    internal static WorldPicture? Current { get; private set; }

    /// <summary>All textures are painted and nothing waits to be uploaded. True without a window.</summary>
    public static bool HasAllParts => Current is null || Current.paints.IsComplete && PictureStatistics.Waiting == 0;

    /// <summary>The picture has all its parts and a sharp sky: it is what it will be. True without a window.</summary>
    public static bool IsComplete => HasAllParts && Current?.sky is not { IsSharp: false };

    /// <summary>The interface covers the whole window, so that nobody would see the world.</summary>
    public static bool IsCovered { get; set; }

    public void Start(GameWindow window)
    {
        gl = window.Gl;
        IsCovered = false;
        rendersOnCpu = RendersOnCpu();
        if (PictureSettings.Level is null && IsCheap) PictureSettings.Apply(PictureLevel.Draft);
        if (rendersOnCpu) pace = new GlPace(gl);
        shaders = new GlShaders(gl);
        meshes = new GlMeshes(gl);
        textures = new GlTextures(gl);
        instances = new GlInstances(gl);
        frames = new GlRenderFrames(gl, textures);
        paints = new GlPaints(gl, 512, canSharpen: !rendersOnCpu);
        sunSight = new GlSunSight(gl);
        contactShade = new GlContactShade(gl, shaders);
        nothing = gl.GenVertexArray();
        frameBlock = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.UniformBuffer, frameBlock);
        gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)sizeof(FrameBlock), null, BufferUsageARB.DynamicDraw);
        Current = this;
    }

    /// <summary>How many programs are compiled ahead in each frame. Each takes some milliseconds.</summary>
    public static int ShadersInAFrame { get; set; } = 1;

    /// <summary>Each program is logged before it is compiled ahead: the last one before a driver gives up is the one to look at.</summary>
    public static bool LogsShaders { get; set; }

    /// <summary>How many programs have been compiled ahead.</summary>
    public static int PreparedShaders => Current is null ? 0 : Current.shaders.Prepared;

    /// <summary>No program needs to be compiled any more. Rendering on the processor compiles them as they are needed.</summary>
    public static bool HasAllShaders => Current is null || Current.IsCheap || Current.shaders.AreAllPrepared;

    /// <summary>The processor draws, so that each picture takes long. False without a window.</summary>
    public static bool IsSlow => Current is { IsCheap: true };

    /// <summary>Leaves out what would take the processor too long.</summary>
    private bool IsCheap => rendersOnCpu && !PictureSettings.AssumesGpu;

    private bool RendersOnCpu()
    {
        string name = gl.GetStringS(StringName.Renderer);
        return name.Contains("llvmpipe") || name.Contains("softpipe") || name.Contains("SwiftShader");
    }

    public void Draw(int width, int height)
    {
        BeginFrame();
        foreach (Camera camera in Camera.All) if (camera.Target is not null) Render(camera, 0);
        DrawToWindow(width, height);
        PictureStatistics.Waiting = meshes.Waiting;
        PictureStatistics.Uploaded = meshes.Count + textures.Count;
        PictureStatistics.UploadedBytes = meshes.Bytes + textures.Bytes;
        PictureStatistics.PrepareTime = clock.Elapsed.TotalMilliseconds;
    }

    private void DrawToWindow(int width, int height)
    {
        bool isFirst = true;
        foreach (Camera camera in Camera.All)
        {
            if (camera.Target is not null || IsCovered) continue;
            if (isFirst) Prepare(width, height);
            if (isFirst) finish!.Begin();
            camera.Aspect = (float)width / height;
            Draw(camera, picture!.Begin(), isFirst);
            isFirst = false;
        }
        if (!isFirst)
        {
            finish!.Grading = ShaderGlobals.Values.GetTexture(grading) is { } colours && colours ? textures.Get(colours) : 0;
            finish.Draw(picture!, 0, width, height);
            return;
        }
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.ClearColor(0, 0, 0, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);
    }

    public void Stop()
    {
        Current = null;
        picture?.Delete();
        finish?.Delete();
        wetGround?.Delete();
        shadows?.Delete();
        sky?.Delete();
        paints.Delete();
        pace?.Delete();
        sunSight.Delete();
        contactShade.Delete();
        gl.DeleteBuffer(frameBlock);
        gl.DeleteVertexArray(nothing);
    }

    private void BeginFrame()
    {
        clock.Reset();
        if (drawnFrame != Clock.Frame)
        {
            drawnFrame = Clock.Frame;
            PictureStatistics.DrawCalls = 0;
            PictureStatistics.Triangles = 0;
        }
        for (int i = 0; i < ShadersInAFrame && !IsCheap; i++) shaders.PrepareNext();
        if (hasBegun && Display.FramesPerPicture == 1) paints.Update(); // not while the game still starts
        hasBegun = true;
        meshes.BeginFrame();
        textures.Tidy();
        instances.Tidy();
        ResetState();
        gl.BindVertexArray(nothing);
        isReady = false;
    }

    /// <summary>Brings sky and shadow maps up to date, once in each frame that shows a world.</summary>
    private void GetReady()
    {
        if (isReady) return;
        isReady = true;
        ApplySettings();
        shadows.BeginFrame();
        contactShade.Map.BeginFrame();
        sky.Update(SkyState.Now(), canWait: IsCheap);
    }

    /// <summary>Other layers leave their own state behind.</summary>
    private void ResetState()
    {
        gl.BindSampler(0, 0);
        gl.Enable(EnableCap.TextureCubeMapSeamless); // wet roads would show where two sides of the surroundings meet
        gl.Disable(EnableCap.StencilTest);
        gl.Disable(EnableCap.ScissorTest);
        gl.Disable(EnableCap.Blend);
        gl.ColorMask(true, true, true, true);
        gl.DepthMask(true);
        gl.DepthFunc(DepthFunction.Lequal);
        gl.FrontFace(FrontFaceDirection.CW);
        gl.CullFace(TriangleFace.Back);
        gl.PolygonMode(TriangleFace.FrontAndBack, PolygonMode.Fill);
        gl.VertexAttrib3(1, 0f, 1f, 0f);
        gl.VertexAttrib4(2, 1f, 1f, 1f, 1f);
        gl.VertexAttrib4(3, 0f, 0f, 0f, 0f);
        gl.VertexAttrib4(11, 0f, 0f, 0f, 0f);
    }

    /// <summary>The processor would paint a large sky for half a minute.</summary>
    private int WantedSkySize =>
        IsCheap && PictureSettings.Level != PictureLevel.Showcase ? Math.Min(PictureSettings.SkySize, 1024) : PictureSettings.SkySize;

    /// <summary>Up to the last that the shaders read. One can take as much memory as all that is drawn with it.</summary>
    private static int WantedShadowLayers => PictureSettings.ShaderDetail > 1
        ? FrameBlock.LampMaps + PictureSettings.LampShadows
        : Math.Clamp(PictureSettings.ShadowMaps, 1, FrameBlock.SunMaps);

    private void ApplySettings()
    {
        if (sky is null || skySize != WantedSkySize)
        {
            sky?.Delete();
            sky = new GlSky(gl, shaders, skySize = WantedSkySize);
        }
        if (shadows is not null && shadows.Size == PictureSettings.ShadowSize && shadows.Layers == WantedShadowLayers) return;
        shadows?.Delete();
        shadows = new GlShadows(gl, PictureSettings.ShadowSize, WantedShadowLayers);
    }

    private void Prepare(int width, int height)
    {
        int w = Math.Max(16, (int)(width * PictureSettings.Resolution)), h = Math.Max(16, (int)(height * PictureSettings.Resolution));
        bool mirrors = PictureSettings.ShaderDetail > 1;
        if (picture is not null && picture.Width == w && picture.Height == h && picture.Samples == PictureSettings.EdgeSamples
            && picture.IsReadMeanwhile == mirrors) return;
        picture?.Delete();
        finish?.Delete();
        wetGround?.Delete();
        wetGround = null;
        picture = new GlTarget(gl, w, h, PictureSettings.EdgeSamples, mirrors);
        finish = new GlFinish(gl, shaders, w, h);
    }
}

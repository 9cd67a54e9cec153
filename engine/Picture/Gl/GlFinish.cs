/*
 * Runs the screen-wide passes that follow the drawing of a picture, each into a smaller texture of
 * its own, and mixes them in one last pass. For each picture Begin clears what the last one left,
 * Look reads the depth of a camera for occlusion and beams, and Draw makes the glow and combines
 * everything. Look hands its results to Draw through the textures and through hasOcclusion, beams
 * and sunColor, so Begin has to come first and Draw last.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Kr.Engine;

/// <summary>
/// What is done to a picture after its things are drawn: ambient occlusion, bloom, beams of the sun, smooth edges. Each is left
/// out where <see cref="PictureSettings"/> says so.
/// </summary>
internal sealed unsafe class GlFinish
{
    private const int GlowSteps = 5;

    /// <summary>Looks at the picture for each pixel, from the coarsest setting to the finest.</summary>
    private static readonly string[] occlusionTaps = ["#define TAPS 9\n", "#define TAPS 12\n", "#define TAPS 16\n"],
        beamTaps = ["#define TAPS 16\n", "#define TAPS 26\n", "#define TAPS 40\n"];

    private readonly GL gl;
    private readonly GlShaders shaders;
    private readonly int width, height;
    private readonly Stage[] glow = new Stage[GlowSteps];
    private readonly Stage occlusion, softOcclusion, shafts;

    /// <summary>The finished picture before it grows. Most pictures never do.</summary>
    private Stage small;

    /// <summary>
    /// Set only when beams ends above 0; otherwise it keeps an older colour, which then counts for
    /// nothing.
    /// </summary>
    private Vector3 sunColor;
    private float beams;
    private bool hasOcclusion;

    /// <summary>Texture in which the finished colours are looked up; 0 leaves them as they are.</summary>
    public uint Grading { get; set; }

    private readonly record struct Stage(uint Texture, uint Frame, int Width, int Height);

    public GlFinish(GL gl, GlShaders shaders, int width, int height)
    {
        (this.gl, this.shaders, this.width, this.height) = (gl, shaders, width, height);
        occlusion = Make(2, InternalFormat.R8);
        softOcclusion = Make(2, InternalFormat.R8);
        shafts = Make(4, InternalFormat.R8);
        // The shares are 2, 4, 8, 16 and 32: a picture 1920 wide gets stages 960, 480, 240, 120
        // and 60 texels across.
        for (int i = 0; i < GlowSteps; i++) glow[i] = Make(2 << i, InternalFormat.R11fG11fB10f);
    }

    /// <summary>
    /// The setting less one picks the number of taps, so this may be read only while SunBeams is 1
    /// or more: 1 gives 16 taps, 3 gives 40.
    /// </summary>
    private GlProgram BeamShader => shaders.Screen("shafts.frag", defines: beamTaps[PictureSettings.SunBeams - 1]);

    /// <summary>Starts a new picture.</summary>
    public void Begin()
    {
        // Without this, a picture for which Look finds nothing would be mixed with the occlusion
        // and beams of the one before.
        hasOcclusion = false;
        beams = 0;
    }

    /// <summary>Reads the depth that a camera of the open world has left. Cameras after it draw over that.</summary>
    public void Look(Camera camera, GlTarget picture, in FrameBlock frame)
    {
        if (PictureSettings.SunBeams > 0) _ = BeamShader; // compiled with all others, not when the sun first comes into the picture
        bool showsOcclusion = PictureSettings.AmbientOcclusion > 0;
        // Disc holds the direction towards the sun in X, Y and Z, so a Y of 0.01 or less means a
        // sun at or below the horizon.
        bool showsBeams = PictureSettings.SunBeams > 0 && frame.Disc.Y > 0.01f && frame.Disc.W > 0;
        // Orthographic cameras are left out: the occlusion pass rebuilds its lens from the field
        // of view.
        if (camera.OrthographicSize > 0 || !showsOcclusion && !showsBeams) return;
        picture.ResolveDepth();
        Prepare();
        if (showsOcclusion) FindOcclusion(camera, picture);
        if (showsBeams) FindBeams(camera, picture, frame);
    }

    /// <summary>Brings the finished picture to a frame of any size. One that has to grow is finished first, which costs less.</summary>
    public void Draw(GlTarget picture, uint frame, int toWidth, int toHeight)
    {
        // Only the width decides. A frame of equal or smaller width is drawn directly, whatever
        // its height.
        if (toWidth <= width)
        {
            Combine(picture, frame, toWidth, toHeight);
            return;
        }
        // Made at the first picture that has to grow and kept from then on; a Frame of 0 means
        // that it does not exist yet.
        if (small.Frame == 0) small = Make(1, InternalFormat.Rgba8);
        Combine(picture, small.Frame, width, height);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, small.Frame);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, frame);
        gl.BlitFramebuffer(0, 0, width, height, 0, 0, toWidth, toHeight, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Linear);
    }

    private void Combine(GlTarget picture, uint frame, int toWidth, int toHeight)
    {
        picture.Resolve();
        Prepare();
        bool glows = PictureSettings.Bloom;
        // Leaves the sum of all glow stages in glow[0], which is bound below.
        if (glows) Spread(picture);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.Viewport(0, 0, (uint)toWidth, (uint)toHeight);
        GlProgram p = shaders.Screen("finish.frag", defines: PictureSettings.SmoothsEdges ? "#define EDGES\n" : "");
        p.Use();
        p.Bind("uPicture", 0, picture.Picture);
        p.Bind("uOcclusion", 1, softOcclusion.Texture);
        p.Bind("uGlow", 2, glow[0].Texture);
        p.Bind("uShafts", 3, shafts.Texture);
        gl.Uniform2(p["uTexel"], 1f / width, 1f / height);
        // An effect that did not run gets the amount 0. Its texture is bound all the same and may
        // still hold an older picture, so these zeros are what keeps that out.
        gl.Uniform4(p["uAmount"], hasOcclusion ? 0.9f : 0, glows ? 0.14f : 0, beams, Grading > 0 ? 1 : 0);
        gl.Uniform3(p["uSunColour"], sunColor.X, sunColor.Y, sunColor.Z);
        gl.ActiveTexture(TextureUnit.Texture4);
        gl.BindTexture(TextureTarget.Texture3D, Grading);
        gl.Uniform1(p["uGrading"], 4);
        p.Cover();
    }

    private void Prepare()
    {
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        gl.Disable(EnableCap.Blend);
        // A sampler object overrides the filter settings of the texture on its unit. One left over
        // from drawing things would change how the passes read their sources.
        for (uint unit = 0; unit < 4; unit++) gl.BindSampler(unit, 0);
    }

    private void FindOcclusion(Camera camera, GlTarget picture)
    {
        hasOcclusion = true;
        GlProgram p = Begin(occlusion, "occlusion.frag", occlusionTaps[PictureSettings.AmbientOcclusion - 1]);
        p.Bind("uDepth", 0, picture.Depth);
        // Half the field of view as a tangent; dividing by 360 halves the angle and turns degrees
        // to radians at once. 60 degrees give tan 30 = 0.577, and an aspect of 1.5 makes the first
        // lens value 0.866.
        float high = MathF.Tan(camera.FieldOfView * MathF.PI / 360);
        gl.Uniform4(p["uLens"], high * camera.Aspect, high, camera.Near, camera.Far);
        gl.Uniform2(p["uTexel"], 1f / width, 1f / height);
        p.Cover();
        // The second pass reads the first one's texture and writes another, since a texture cannot
        // be read while it is drawn to. Combine uses only this softened one.
        p = Begin(softOcclusion, "soften.frag");
        p.Bind("uPicture", 0, occlusion.Texture);
        p.Bind("uDepth", 1, picture.Depth);
        gl.Uniform2(p["uTexel"], 1f / occlusion.Width, 1f / occlusion.Height);
        p.Cover();
    }

    private void FindBeams(Camera camera, GlTarget picture, in FrameBlock frame)
    {
        Vector3 towards = new(frame.Disc.X, frame.Disc.Y, frame.Disc.Z);
        // A point 1000 units from the camera in the sun's direction stands for the sun. In view
        // coordinates the picture runs from 0 to 1, with its middle at 0.5.
        Vector3 at = camera.WorldToView(camera.Transform.Position + towards * 1000);
        // They fade out as the sun leaves the picture.
        float away = MathF.Max(MathF.Abs(at.X - 0.5f), MathF.Abs(at.Y - 0.5f)), facing = Vector3.Dot(towards, camera.Transform.Forward);
        // At the edge of the picture away is 0.5, and the beams still have their full 0.4; at 0.8
        // they have 0.2, at 1.0 none. A sun behind the camera is ruled out by facing, because its
        // projected point could still fall inside the picture.
        beams = facing <= 0 ? 0 : Math.Clamp((1.0f - away) / 0.4f, 0, 1) * 0.4f;
        if (beams <= 0) return;
        picture.Resolve();
        Vector3 light = new(frame.SunLight.X, frame.SunLight.Y, frame.SunLight.Z);
        // Scales the brightest channel to 1 and so keeps the hue without the strength: (2, 1, 0.5)
        // becomes (1, 0.5, 0.25). The floor of 1e-4 prevents a division by zero when there is no
        // light.
        sunColor = light / MathF.Max(1e-4f, MathF.Max(light.X, MathF.Max(light.Y, light.Z)));
        GlProgram p = Begin(shafts, BeamShader);
        p.Bind("uPicture", 0, picture.Picture);
        p.Bind("uDepth", 1, picture.Depth);
        gl.Uniform2(p["uSun"], at.X, at.Y);
        gl.Uniform1(p["uWide"], camera.Aspect);
        p.Cover();
    }

    /// <summary>
    /// Shrinks the picture step by step, then adds each small stage back onto the next larger one,
    /// so that glow[0] ends up with both narrow and wide glow.
    /// </summary>
    private void Spread(GlTarget picture)
    {
        uint from = picture.Picture;
        for (int i = 0; i < GlowSteps; i++)
        {
            GlProgram p = Begin(glow[i], "glow.frag", i == 0 ? "#define PICK\n" : "");
            p.Bind("uPicture", 0, from);
            // Half a texel of the larger picture off its corners: each tap is the mean of four.
            gl.Uniform2(p["uTexel"], 0.5f / glow[i].Width, 0.5f / glow[i].Height);
            p.Cover();
            from = glow[i].Texture;
        }
        // With One and One, a pass on the way back adds to what the way down has left in the
        // stage, where it would otherwise replace it.
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.One);
        // Begins at the last stage but one, since the smallest has nothing below it to receive.
        for (int i = GlowSteps - 2; i >= 0; i--)
        {
            GlProgram p = Begin(glow[i], "glow.frag", "#define BACK\n");
            p.Bind("uPicture", 0, glow[i + 1].Texture);
            gl.Uniform2(p["uTexel"], 1f / glow[i + 1].Width, 1f / glow[i + 1].Height);
            gl.Uniform1(p["uSpread"], 0.85f);
            p.Cover();
        }
        gl.Disable(EnableCap.Blend);
    }

    private GlProgram Begin(in Stage stage, string shader, string defines = "") => Begin(stage, shaders.Screen(shader, defines: defines));

    /// <summary>
    /// Makes the program current before it is returned, because the uniforms that callers set next
    /// go to the program in use.
    /// </summary>
    private GlProgram Begin(in Stage stage, GlProgram p)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, stage.Frame);
        gl.Viewport(0, 0, (uint)stage.Width, (uint)stage.Height);
        p.Use();
        return p;
    }

    private Stage Make(int share, InternalFormat format)
    {
        // A tiny picture divided by 32 would give 0, which is no usable texture size; at least one
        // texel remains.
        int w = Math.Max(1, width / share), h = Math.Max(1, height / share);
        PixelFormat parts = format switch { InternalFormat.R8 => PixelFormat.Red, InternalFormat.Rgba8 => PixelFormat.Rgba, _ =>
            PixelFormat.Rgb };
        uint t = GlTarget.Plain(gl, w, h, format, parts, parts == PixelFormat.Rgb ? PixelType.Float : PixelType.UnsignedByte,
            GLEnum.Linear);
        uint f = GlTarget.FrameOf(gl, t);
        return new(t, f, w, h);
    }

    public void Delete()
    {
        // Where small was never made its names are 0, which OpenGL ignores on deletion.
        foreach (Stage stage in (ReadOnlySpan<Stage>)[.. glow, occlusion, softOcclusion, shafts, small])
        {
            gl.DeleteTexture(stage.Texture);
            gl.DeleteFramebuffer(stage.Frame);
        }
    }
}

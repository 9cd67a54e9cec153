/*
 * Draws the world as one camera sees it into a target, pass by pass. Draw fills the frame block
 * and sends it, draws the shadow maps, sends the block again with their matrices, and then draws
 * the opaque batches, the sky, the wet ground and the blended batches. DrawBatches serves the
 * shadow maps and the picture alike. It reads the fields eye and samples, so Draw must set both
 * before the first pass. Passes that switch off depth writes switch them on again, because the
 * next depth clear obeys the same mask.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Kr.Engine;

public sealed unsafe partial class WorldPicture
{
    private void Draw(Camera camera, DrawTarget target, bool isFirst)
    {
        GetReady();
        // Measures the preparing, not the drawing. It must be stopped before DrawShadows, since
        // FindCasters starts and stops the same clock.
        clock.Start();
        var look = new View(camera);
        // Mirroring the picture reverses the winding of its triangles. The front face therefore
        // changes from CW to Ccw further down, or culling would take away the visible sides.
        if (target.IsUpsideDown) look.Aim(look.ToClip * Matrix4x4.CreateScale(1, -1, 1));
        Matrix4x4 view = look.ToClip;
        var frame = new FrameBlock();
        eye = look.Eye;
        samples = camera.Target is null ? picture!.Samples : 0;
        FillLight(ref frame, camera, view, target);
        clock.Stop();
        gl.Enable(EnableCap.DepthTest);
        paints.Bind();
        // The block is needed twice: shadow passes draw with it bound, and the shadow matrices and
        // Mono values are known only after them.
        SendFrame(frame);
        DrawShadows(ref frame, look);
        clock.Start();
        seen.Fill(look);
        if (MirrorsPicture(camera))
        {
            bool isGroundWet = frame.Day.W > 0.01f || camera.SeesNoon;
            // Wet ground gives Z = 1 and W = 1, a pond in view over dry ground gives 1 and 0.
            // SeesWater belongs to this camera only once seen.Fill has run.
            frame.Mono.Z = isGroundWet || seen.SeesWater && PictureSettings.PondsMirror ? 1 : 0;
            frame.Mono.W = isGroundWet ? 1 : 0;
        }
        clock.Stop();
        SendFrame(frame);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target.Frame);
        gl.Viewport(0, 0, (uint)target.Width, (uint)target.Height);
        Clear(camera, isFirst);
        if (camera.Backdrop) DrawBackdrop(camera.Backdrop);
        sky.Bind();
        shadows.Bind(ready: true);
        contactShade.Bind();
        BindWorld(camera);
        // Has to follow the shadow passes, which send their casters through the same instances.
        instances.Send(seen.Instances);
        gl.FrontFace(target.IsUpsideDown ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
        gl.Enable(EnableCap.CullFace);
        DrawBatches(seen.Batches[..seen.OpaqueCount], view, depth: false);
        // After the opaque batches, and before the blended ones, which mix with the colour already
        // there.
        if (camera.Background == Background.Sky && !camera.Backdrop) DrawSky();
        if (frame.Mono.Z > 0) DrawWetGround(view);
        DrawBlended(seen.Batches[seen.OpaqueCount..], view);
        gl.BindVertexArray(nothing);
        if (camera.Background != Background.Sky || camera.Target is not null) return;
        finish!.Look(camera, picture!, frame);
        if (!IsCheap) sunSight.Look(camera, picture!, frame);
    }

    private static bool MirrorsPicture(Camera camera) => PictureSettings.ShaderDetail > 1 && camera.Target is null
        && camera.Background == Background.Sky && camera.OrthographicSize <= 0;

    private void Clear(Camera camera, bool isFirst)
    {
        Color c = camera.BackgroundColor;
        gl.ClearColor(c.R, c.G, c.B, c.A);
        // A later camera without a plain colour background keeps the colours of the one before it
        // and draws over them. Depth is cleared for each camera, so their distances never compete.
        bool clearsColor = isFirst || camera.Background == Background.Color;
        gl.Clear((clearsColor ? ClearBufferMask.ColorBufferBit : 0) | ClearBufferMask.DepthBufferBit);
    }

    private void SendFrame(in FrameBlock frame)
    {
        gl.BindBuffer(BufferTargetARB.UniformBuffer, frameBlock);
        // Overwrites the whole buffer, which Start allocated with exactly this size.
        fixed (FrameBlock* p = &frame) gl.BufferSubData(BufferTargetARB.UniformBuffer, 0, (nuint)sizeof(FrameBlock), p);
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, 0, frameBlock);
    }

    private void DrawSky()
    {
        gl.BindVertexArray(nothing);
        gl.Disable(EnableCap.CullFace);
        gl.DepthMask(false);
        GlProgram program = shaders.Screen("sky.frag", isLit: true);
        program.Use();
        sky.Mix(program);
        Matrix4x4 stars = Sky.Values.GetMatrix(starField);
        gl.UniformMatrix4(program["uStars"], 1, false, (float*)&stars);
        program.Cover();
        gl.DepthMask(true);
    }

    private void DrawWetGround(in Matrix4x4 view)
    {
        gl.BindVertexArray(nothing);
        // Made at first need in the size of the picture. Prepare drops it whenever it replaces the
        // picture, so the sizes stay equal.
        wetGround ??= new GlWetGround(gl, shaders, picture!.Width, picture.Height);
        wetGround.Draw(picture!, Matrix4x4.CreateTranslation(eye) * view);
    }

    private void DrawBackdrop(RenderTexture backdrop)
    {
        gl.BindVertexArray(nothing);
        gl.Disable(EnableCap.CullFace);
        // Without the depth test nothing is written to depth either, so the world drawn next
        // covers the backdrop at any distance.
        gl.Disable(EnableCap.DepthTest);
        GlProgram copy = shaders.Screen("copy.frag");
        copy.Use();
        textures.Bind(GlProgram.FirstMaterialUnit, backdrop, UniformType.Sampler2D);
        gl.Uniform1(copy["uPicture"], GlProgram.FirstMaterialUnit);
        gl.Uniform1(copy["uBlur"], 0f);
        copy.Cover();
        gl.Enable(EnableCap.DepthTest);
    }

    private void DrawBlended(ReadOnlySpan<Batch> batches, in Matrix4x4 view)
    {
        if (batches.IsEmpty) return;
        gl.Enable(EnableCap.Blend);
        // Blended surfaces are still hidden by opaque ones but do not hide each other.
        gl.DepthMask(false);
        DrawBatches(batches, view, depth: false);
        gl.DepthMask(true);
        // SetMixing may have left the test off for the last batch.
        gl.Enable(EnableCap.DepthTest);
        gl.Disable(EnableCap.Blend);
    }

    private void DrawBatches(ReadOnlySpan<Batch> batches, in Matrix4x4 view, bool depth)
    {
        GlProgram? program = null;
        // Takes positions relative to the eye, moves them back into the world and then into clip
        // space. Shadow maps use the camera's eye here too, not the light's place.
        Matrix4x4 fromEye = Matrix4x4.CreateTranslation(eye) * view;
        bool hasSamples = !depth && samples > 0;
        foreach (ref readonly Batch batch in batches)
        {
            // A batch whose mesh is not available is left out of this picture.
            if (meshes.Get(batch.Mesh) is not { } mesh) continue;
            int count = mesh.Count[(int)batch.Part];
            if (count == 0 || batch.Count == 0) continue;
            GlProgram needed = shaders.Surface(batch.Material.Family, batch.Part, depth);
            // The view is set once for each change of program, so neighbouring batches with the
            // same program save the work.
            if (!ReferenceEquals(needed, program))
            {
                program = needed;
                program.Use();
                program.SetView(fromEye);
            }
            program.Apply(batch.Material, batch.Values, textures);
            if (!depth) SetMixing(batch);
            if (hasSamples) CoverByAlpha(batch.Part == MeshPart.Leaves || batch.IsThin);
            gl.BindVertexArray(mesh.Array);
            instances.Use(batch);
            int copies = batch.Material.Family.IsJoined ? 1 : batch.Count;
            // Start counts indices, but GL wants bytes: index 300 lies at byte 1200 with 32-bit
            // indices and at 600 with 16-bit ones.
            int wide = mesh.IndexType == DrawElementsType.UnsignedInt ? 4 : 2;
            gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)count, mesh.IndexType, (void*)(mesh.Start[(int)batch.Part] * wide),
                (uint)copies);
            PictureStatistics.DrawCalls++;
            // 36 indices in 10 copies make 12 * 10 = 120 triangles. The product is a long, so many
            // copies cannot overflow it.
            long triangles = count / 3 * (long)copies;
            PictureStatistics.Triangles += triangles;
            pace?.Count(triangles);
        }
        if (hasSamples) CoverByAlpha(false);
    }

    /// <summary>
    /// Lets alpha say how many samples leaves cover, and thin machines. None of it stays in the picture, where it would mean wet ground.
    /// </summary>
    private void CoverByAlpha(bool on)
    {
        Set(EnableCap.SampleAlphaToCoverage, on);
        Set(EnableCap.SampleAlphaToOne, on);
    }

    /// <summary>Where the camera stands whose picture is under work.</summary>
    private Vector3 eye;

    /// <summary>Samples at each pixel's edges in the picture under work.</summary>
    private int samples;

    /// <summary>
    /// Blended colour is source + background * (1 - alpha). Source 0.25 with alpha 0.25 over 0.8
    /// gives 0.85, while adding gives 1.05. Glass never adds, even if its material asks for it.
    /// </summary>
    private void SetMixing(in Batch batch)
    {
        Material m = batch.Material;
        Set(EnableCap.CullFace, batch.Part == MeshPart.Solid && !m.IsTwoSided && !batch.HasFaded && !m.Family.IsSprite);
        if (!batch.IsBlended) return;
        // Set for each blended batch, so one that ignores depth does not affect the next.
        Set(EnableCap.DepthTest, m.TestsDepth);
        // Colours come multiplied with their alpha.
        gl.BlendFunc(BlendingFactor.One,
            m.Blend == Blend.Add && batch.Part != MeshPart.Glass ? BlendingFactor.One : BlendingFactor.OneMinusSrcAlpha);
    }

    private void Set(EnableCap what, bool on)
    {
        if (on) gl.Enable(what); else gl.Disable(what);
    }
}

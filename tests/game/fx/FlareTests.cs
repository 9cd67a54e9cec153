/*
 * Checks when lens flares are drawn, how they fade and shrink, and when they are dropped from the
 * mesh. One batch draws every flare, and its camera is enabled while there is something to see,
 * which is what IsSeen reads. The constructor resets the loop, then makes the camera, the atlas
 * and the batch that uses it. Flare adds a flare with the same atlas, and a test must run frames
 * before it looks.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.VisualFx;

namespace Game.Tests;

/// <summary>A camera that looks north from (0, 2, -10), and flares in front of it.</summary>
public sealed class FlareTests : IDisposable
{
    private readonly QuellumBatch batch;
    private readonly Camera eye;
    private readonly QuellumAtlas atlas;

    public FlareTests()
    {
        GameLoop.Reset();
        eye = new SceneObject("eye") { Tag = "MainCamera" }.Add<Camera>(static camera => camera.FieldOfView = 90);
        eye.Transform.Position = new(0, 2, -10);
        eye.Aspect = 1;
        atlas = new SceneObject("shapes").Add<QuellumAtlas>(static shapes =>
        {
            shapes.texture = new Texture(4, 4);
            shapes.elementsList = [new("glow", new(0, 0, 1, 1))];
        });
        batch = new SceneObject("flares").Add<QuellumBatch>(flares => flares._atlas = atlas);
        Frames(10);
    }

    public void Dispose() => GameLoop.Reset();

    /// <summary>
    /// A frame lasts 0.02 seconds, so 50 of them make a second.
    /// </summary>
    private static void Frames(int count)
    {
        for (; count > 0; count--)
        {
            GameLoop.Frame(0.02f);
            GameLoop.EndFrame();
        }
    }

    /// <summary>
    /// The extra settings come after the defaults, so they can override them, and before Init.
    /// </summary>
    private Quellum Flare(Vector3 at, Action<Quellum>? set = null)
    {
        Quellum flare = new SceneObject("flare") { Transform = { Position = at } }.Add<Quellum>(made =>
        {
            made._Atlas = atlas;
            made.Elements = [new()];
            set?.Invoke(made);
        });
        flare.Init();
        return flare;
    }

    /// <summary>
    /// Speaks for the whole batch, so it tells of a single flare as long as no other is in the
    /// scene.
    /// </summary>
    private bool IsSeen => batch.FlareCamera!.Enabled;

    /// <summary>The picture is as high as the light is far away, and twice that.</summary>
    [Theory]
    [InlineData(0, 2, 40, true)]
    [InlineData(0, 2, 139.9f, true)]
    [InlineData(0, 2, 141, false)] // more than 150 m away
    [InlineData(0, 2, -30, false)] // behind
    [InlineData(55, 2, 40, true)] // within the margin beside the picture
    [InlineData(75, 2, 40, false)]
    public void AFlareIsSeenWhereTheLensGetsLight(float x, float y, float z, bool isSeen)
    {
        Flare(new(x, y, z));
        Frames(2);
        Assert.Equal(isSeen, IsSeen);
    }

    [Fact]
    public void BesideThePictureItFadesAndWithTheDistanceItGrowsSmall()
    {
        QuellumElement near = Flare(new(0, 2, 20)).Elements[0], far = Flare(new(0, 2, 110)).Elements[0],
            beside = Flare(new(60, 2, 40), static flare => flare.useMaxDistance = false).Elements[0];
        Frames(2);
        // The scale is 1 - distance / 150: 30 m gives 0.8 and 120 m gives 0.2.
        Assert.Equal((0.8f, 0.2f), (MathF.Round(near.ScaleFinal, 2), MathF.Round(far.ScaleFinal, 2)));
        // 60 m to the side is a fifth beyond the edge at 50, where half the opacity is left. Its
        // distance limit is off, so that the fading comes from the margin.
        Assert.Equal(0.5f, beside.ElementFinalColor.A, 0.01f);
    }

    [Fact]
    public void AWallHidesItAndALampThatIsOffIsDark()
    {
        Quellum flare = Flare(new(0, 2, 40), static flare => flare.RaycastPhysics = true);
        Frames(2);
        Assert.True(IsSeen);
        // The wall stands across the straight line from the camera to the flare. 30 frames leave
        // 0.6 seconds for it to be noticed.
        SceneObject wall = new("wall") { Transform = { Position = new(0, 2, 20) } };
        wall.Add<BoxCollider>(static box => box.Size = new(9, 9, 1));
        Frames(30);
        Assert.False(IsSeen);
        wall.Destroy();
        Frames(30);
        Assert.True(IsSeen);
        flare.Enabled = false;
        Frames(1);
        Assert.False(IsSeen);
        flare.Enabled = true;
        Frames(10);
        Assert.True(IsSeen);
    }

    [Fact]
    public void FlaresThatNobodySeesLeaveTheMeshUntilSomebodyLooks()
    {
        Quellum[] behind = [.. Enumerable.Range(0, 6).Select(i => Flare(new(i, 2, -60)))];
        Frames(200);
        // Culling waits: after 4 seconds out of sight the flares are still in the mesh, after 8
        // they are not.
        Assert.All(behind, static flare => Assert.NotEqual(CullingState.Culled, flare.occlusion._CullingState));
        Frames(200);
        Assert.All(behind, static flare => Assert.Equal(CullingState.Culled, flare.occlusion._CullingState));
        // Half a turn brings all six into view, 50 m away, and they must return within 0.6
        // seconds.
        eye.Transform.Rotation = Turn.Euler(0, 180, 0);
        Frames(30);
        Assert.All(behind, static flare => Assert.Equal(CullingState.Visible, flare.occlusion._CullingState));
        Assert.True(IsSeen);
    }
}

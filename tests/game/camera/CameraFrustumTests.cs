using System.Numerics;
using Kr;
using Kr.Engine;
using static Kr.KrCameraFrustum;

namespace Game.Tests;

public sealed class CameraFrustumTests : IDisposable
{
    private readonly KrCameraFrustum frustum = new();
    private readonly Camera camera;

    public CameraFrustumTests()
    {
        GameLoop.Reset();
        // Square, 90 degrees: at a distance of z it sees z to each side.
        camera = new SceneObject("camera").Add<Camera>(c =>
        {
            c.FieldOfView = 90;
            c.Aspect = 1;
            c.Near = 1;
            c.Far = 100;
        });
        frustum.UpdatePlanes(camera);
    }

    public void Dispose() => GameLoop.Reset();

    [Theory]
    [InlineData(0, 0, 50, 1, FrustumState.Inside)]
    [InlineData(0, 0, 0.5f, 1, FrustumState.Intersect)]
    [InlineData(0, 0, 102, 1, FrustumState.Outside)]
    [InlineData(21, 0, 20, 1, FrustumState.Intersect)]
    [InlineData(23, 0, 20, 1, FrustumState.Outside)]
    [InlineData(0, -23, 20, 1, FrustumState.Outside)]
    [InlineData(0, 18, 20, 1, FrustumState.Inside)]
    public void Spheres(float x, float y, float z, float radius, FrustumState expected)
    {
        var centre = new Vector3(x, y, z);
        Assert.Equal(expected, frustum.GetSphereState(centre, radius));
        Assert.Equal(expected != FrustumState.Outside, frustum.IsSphereInFrustum(centre, radius));
        Assert.Equal(expected != FrustumState.Outside, frustum.IsSphereInFrustum(Matrix4x4.CreateTranslation(centre), radius));
        Assert.Equal(expected == FrustumState.Inside, frustum.IsSphereCompletelyInFrustum(centre, radius));
        Assert.Equal(frustum.IsSphereInFrustum(centre, radius), frustum.IsSphereInFrustum(centre, farDistance: 100, radius));
    }

    [Fact]
    public void Things_can_end_before_the_camera_does()
    {
        Assert.True(frustum.IsSphereInFrustum(new Vector3(0, 0, 40), 50, 1));
        Assert.False(frustum.IsSphereInFrustum(new Vector3(0, 0, 60), 50, 1));
    }

    [Theory]
    [InlineData(0, 50, 2, 2, FrustumState.Inside)]
    [InlineData(0, 50, 400, 400, FrustumState.Intersect)]
    [InlineData(30, 20, 2, 2, FrustumState.Outside)]
    [InlineData(30, 20, 40, 2, FrustumState.Intersect)]
    public void Boxes(float x, float z, float width, float length, FrustumState expected)
    {
        var box = new Bounds(new(x, 0, z), new(width, 2, length));
        Assert.Equal(expected, frustum.GetAABBState(box));
        Assert.Equal(expected != FrustumState.Outside, frustum.IsAABBInFrumstum(box));
        Assert.Equal(expected != FrustumState.Outside, frustum.IsBoxInFrustum(box));
        Assert.Equal(expected == FrustumState.Inside, frustum.IsAABBCompletelyInFrumstum(box));
    }

    [Fact]
    public void Tells_whether_the_camera_has_moved()
    {
        Assert.True(frustum.hasChangedSinceLastFrame);
        Assert.False(Changes(() => { }));
        Assert.False(Changes(() => camera.FieldOfView = 40));
        Assert.False(frustum.IsSphereInFrustum(new Vector3(15, 0, 20), 1));
        Assert.True(Changes(() => camera.Far = 200));
        Assert.True(Changes(() => camera.Transform.Rotate(new(0, 1, 0))));
        Assert.True(Changes(() => camera.Transform.Position = new(0, 0.1f, 0)));

        bool Changes(Action change)
        {
            change();
            frustum.UpdatePlanes(camera);
            return frustum.hasChangedSinceLastFrame;
        }
    }
}

using System.Numerics;
using Kr.Engine;

namespace Engine.Tests;

public class TransformTests : EngineTest
{
    [Theory]
    [InlineData(90, 30, 20)]
    [InlineData(-90, 30, 20)]
    [InlineData(89.8f, 30, 20)]
    [InlineData(-89.8f, 130, 20)]
    [InlineData(-45, 330, 200)]
    public void Angles_lead_back_to_the_same_rotation(float x, float y, float z)
    {
        Quaternion turned = Turn.Euler(x, y, z);
        Assert.Equal(0, Turn.Angle(turned, Turn.Euler(Turn.ToEuler(turned))), 0.1f);
    }

    [Fact]
    public void A_rotation_that_was_never_set_means_none()
    {
        Transform parent = new SceneObject("parent").Transform, child = new SceneObject("child", parent.Object).Transform;
        parent.Rotation = Turn.Euler(0, 90, 0);
        child.LocalRotation = default;
        Assert.Equal(90, child.Euler.Y, 0.01f);
        child.SetPose(Vector3.One, default);
        Assert.Equal(0, Turn.Difference(0, child.Euler.Y), 0.01f);
    }
}

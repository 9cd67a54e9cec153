using System.Numerics;
using Kr.Content.World.Buildings;
using Kr.Content.World.Sites;
using Kr.Engine;

namespace Content.Tests;

public sealed class SiteLampTests : FleetFixture
{
    /// <summary>
    /// One ran through the picture from top to bottom, right before the eye, and stayed: the fence belonged to the same model.
    /// </summary>
    [Fact]
    public void It_gives_way_alone_when_it_stands_before_the_eye()
    {
        var structure = new Structure("Site", static f => Grounds.AtWork(f, 25, 25));
        var site = new SceneObject("Site");
        SiteLife.Join(site, [], structure.Moving);
        MeshRenderer[] lamps = [.. site.GetAllInChildren<MeshRenderer>()];
        Assert.Equal(structure.Lit.Count, lamps.Length);
        Vector3 lamp = lamps[0].Transform.Position with { Y = 0 }, inwards = -Vector3.Normalize(lamp);
        Vector3 beside = lamp + 2 * new Vector3(inwards.Z, 0, -inwards.X);
        Vector3 eye = beside - 3 * inwards + 6 * Vector3.UnitY, machine = beside + 10 * inwards + Vector3.UnitY;
        for (int i = 0; i < 60; i++) ClearView.Update(eye, [machine], [], Clock.Step);
        Assert.Equal((0, 1), (lamps[0].Shown, lamps[1].Shown));
        ClearView.Update(eye, [], [], 1);
    }
}

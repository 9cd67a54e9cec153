/*
 * Checks that walking figures keep their feet on the ground and that traffic lights carry no
 * glowing surfaces. The walk test moves a rig forward in small steps, poses it with Gait.Walk for
 * the same distance, and sums up how far the lower foot drifts. GameLoop is reset before and after
 * each test.
 */
using System.Numerics;
using Kr.Content;
using Kr.Content.Modelling;
using Kr.Content.World;
using Kr.Content.World.Traffic;
using Kr.Engine;

namespace Content.Tests;

public sealed class StreetTests : IDisposable
{
    public StreetTests() => GameLoop.Reset();

    public void Dispose() => GameLoop.Reset();

    [Theory]
    [InlineData("Pedestrian2")]
    [InlineData("Pedestrian5")]
    [InlineData("Labourer0")]
    public void Who_walks_neither_slips_nor_floats_nor_kicks(string name)
    {
        const float Way = 2.6f, Step = 0.02f, HighestFoot = 0.08f;
        ModelRig rig = ModelRig.Create(Models.Assemble(AllModels.Build(name, false), AllModels.Build(name, true)), null).Get<ModelRig>()!;
        Transform[] feet = [rig["ShinLeft"].Transform, rig["ShinRight"].Transform];
        float slipped = 0;
        for (float metres = 0; metres < Way; metres += Step)
        {
            Walk(metres);
            // The foot whose lowest vertex is nearest the ground counts as planted. That vertex is
            // kept in the foot's own frame, so the same point can be found again after the next
            // step.
            var (planted, sole) = feet.Select(foot => (foot, Sole: SoleOf(foot))).MinBy(row => row.foot.ToWorldPoint(row.Sole).Y);
            Vector3 before = planted.ToWorldPoint(sole);
            Assert.InRange(before.Y, -0.015f, 0.015f);
            Assert.All(feet, foot => Assert.InRange(foot.ToWorldPoint(SoleOf(foot)).Y, -0.015f, HighestFoot));
            Walk(metres + Step);
            slipped += Math.Abs(planted.ToWorldPoint(sole).Z - before.Z);
        }
        // Over 2.6 m the summed slip must stay under 0.52 m.
        Assert.True(slipped < 0.2f * Way, $"the feet slip {slipped:0.00} m on {Way} m");

        void Walk(float metres)
        {
            // Body and gait get the same distance: a planted foot stands still only if the pose
            // swings it back as far as the rig moves on.
            rig.Transform.Position = new(5, 0, 5 + metres);
            Gait.Walk(rig, metres);
        }
    }

    /// <summary>The vertex of a foot that is lowest now, in the foot's own frame.</summary>
    private static Vector3 SoleOf(Transform foot) =>
        foot.Object.Get<MeshRenderer>()!.Mesh!.Vertices.MinBy(corner => foot.ToWorldPoint(corner).Y);

    /// <summary>Signs are lit from dusk to dawn: a lens among them would burn beside the one that counts.</summary>
    [Fact]
    public void No_lens_of_a_traffic_light_shines_by_itself()
    {
        var light = new Form();
        RoadThings.TrafficLight(light, 5);
        Assert.DoesNotContain(light.Vertices, static vertex => vertex.Surface.Kind == SurfaceKind.Sign || vertex.Surface.Glow > 0);
    }
}

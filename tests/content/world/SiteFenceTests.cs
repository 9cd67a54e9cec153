/*
 * Checks that the mesh fence of a building site follows the edge of its area and yields to a
 * truck. The first test reads the panels and colliders out of the registered site model without
 * driving anything. The second lets a truck run at one loose panel under full throttle and
 * compares positions afterwards.
 */
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Content.World.Sites;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.Pooling.DynamicObject;

namespace Content.Tests;

/// <summary>The mesh fence round a building site held a truck like a wall.</summary>
public sealed class SiteFenceTests : FleetFixture
{
    private const string Site = "EVO3_HighRise_001";

    [Fact]
    public void It_stands_round_the_site_and_is_no_wall()
    {
        SiteLooks.Register();
        KrSceneNodeObject look = Resources.Load<KrSceneNodeObject>($"ConstructionSite/{Site}_Construction")!;
        Oblong area = Layout.Shared[Site].Area;
        Assert.InRange(look.dynamicObjectNode!.data!.Length, 30, 70);
        Assert.All(look.dynamicObjectNode.data, panel =>
        {
            // A panel starts at its position and runs 3.4 times its Z scale along its own Z axis;
            // both ends must lie within the site.
            Vector3 end = panel.position + Vector3.Transform(new(0, 0, 3.4f * panel.scale.Z), panel.rotation);
            Assert.True(panel.objectId >= 0 && area.Contains(panel.position.OnMap()) && area.Contains(end.OnMap()), $"{panel.position:0}");
            // Growing by -1 shrinks the area, so a panel that starts more than 1 m inside the edge
            // fails.
            Assert.False(area.Grown(-1).Contains(panel.position.OnMap()), $"{panel.position:0} isn't at the edge");
        });
        Assert.DoesNotContain(look.dynamicCollider!, static box => box.colliderSize.Z > 10 || box.colliderSize.X > 10);
    }

    [Fact]
    public void A_truck_pushes_a_panel_over()
    {
        const float Ahead = 14;
        KrMachine truck = Drive(KrMachine.MachineID.Ostrin_T66_FlatbedTruck);
        var site = new SceneObject("site");
        Vector3 place = truck.GetPosition() + new Vector3(-1.7f, 0, Ahead);
        LooseThings.Put(site, Falsework.MESH_FENCE, place, 90);
        KrDynamicObjectScript panel = site.GetInChildren<KrDynamicObjectScript>()!;
        Push("ThrottleAxis", 1);
        Seconds(7);
        Assert.True(truck.GetPosition().Z > place.Z, "the truck drives on");
        Assert.True(!panel || Vector3.Distance(panel.Transform.Position, place) > 1, "the panel has given way");
    }
}

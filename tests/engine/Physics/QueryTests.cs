using System.Numerics;
using Kr.Engine;

namespace Engine.Tests;

public sealed class QueryTests : PhysicsTest
{
    [Fact]
    public void Queries_see_changes_made_in_the_same_frame()
    {
        BoxCollider box = Box(V(0, 0, 0), layer: 3);
        Assert.True(Physics.Raycast(V(0, 10, 0), V(0, -2, 0), out RayHit hit, 20));
        Assert.Equal((box, 9.5f, Vector3.UnitY), (hit.Collider, hit.Distance, hit.Normal));
        Assert.False(Physics.Raycast(V(0, 10, 0), V(0, -1, 0), out _, 20, ~(1 << 3)));
        Assert.False(Physics.Raycast(V(0, 10, 0), V(0, -1, 0), out _, 9));

        box.Transform.SetPose(V(5, 0, 0), Turn.Euler(0, 45, 0));
        Assert.False(Physics.Raycast(V(0, 10, 0), V(0, -1, 0), out _, 20));
        Assert.True(Physics.CheckSphere(V(6.1f, 0, 0), 0.5f));
        Assert.False(Physics.CheckBox(V(5.9f, 0, 0.9f), V(0.4f, 0.4f, 0.4f), Quaternion.Identity)); // boxes overlap, shapes do not
        Assert.True(Physics.BoxCast(V(5, 5, 0), V(0.5f, 0.5f, 0.5f), V(0, -1, 0), out hit, Quaternion.Identity, 10));
        Assert.Equal(4, hit.Distance, 0.01f);

        box.Size = V(1, 5, 1);
        Assert.True(Physics.Raycast(V(5, 10, 0), V(0, -1, 0), out hit));
        Assert.Equal(7.5f, hit.Distance, 0.001f);
        box.Transform.LocalScale = V(1, 2, 1);
        Assert.Equal(10, box.Bounds.Size.Y, 0.001f);

        box.Object.Layer = 4;
        Assert.False(Physics.CheckSphere(V(5, 0, 0), 1, 1 << 3));
        box.Enabled = false;
        Assert.False(Physics.CheckSphere(V(5, 0, 0), 1));
        box.Enabled = true;
        box.Object.Destroy();
        Assert.False(Physics.CheckSphere(V(5, 0, 0), 1));
    }

    [Fact]
    public void All_hits_come_in_order_and_triggers_on_request()
    {
        Collider near = Box(V(0, 0, 3)), far = Box(V(0, 0, 9)), between = Box(V(0, 0, 6), trigger: true);
        Box(V(0, 5, 6));
        var hits = new List<RayHit>();
        foreach (TriggerQuery triggers in new[] { TriggerQuery.Ignore, TriggerQuery.Hit, TriggerQuery.Default })
        {
            Collider[] expected = triggers == TriggerQuery.Ignore ? [near, far] : [near, between, far];
            Physics.RaycastAll(V(0, 0, 0), V(0, 0, 1), hits, 20, triggers: triggers);
            Assert.Equal(expected, hits.Select(h => h.Collider));
            Physics.BoxCastAll(V(0.9f, 0, 0), V(0.5f, 0.5f, 0.5f), V(0, 0, 1), hits, Turn.Euler(0, 17, 0), 20, triggers: triggers);
            Assert.Equal(expected, hits.Select(h => h.Collider));
        }
        var buffer = new RayHit[2];
        Assert.Equal(2, Physics.RaycastAll(V(0, 0, 0), V(0, 0, 1), buffer));
        Assert.Equal(between, buffer[1].Collider);
        Assert.True(far.Raycast(V(0, 0, 0), V(0, 0, 5), out RayHit one, 9));
        Assert.Equal(8.5f, one.Distance, 0.001f);
        Assert.False(far.Raycast(V(0, 0, 0), V(0, 0, 5), out _, 8));
    }

    [Fact]
    public void Ground_answers_rays_sweeps_and_overlaps()
    {
        Flat(2);
        Assert.True(Physics.Raycast(V(-3, 10, 4), V(1, -1, 0), out RayHit hit, 50));
        Assert.Equal(2, hit.Point.Y, 0.001f);
        Assert.False(Physics.Raycast(V(-3, 10, 4), V(1, 0, 0), out _, 50));
        Assert.False(Physics.Raycast(V(-3, 1, 4), V(0, 1, 0), out _, 50));  // from below
        Assert.True(Physics.BoxCast(V(0.2f, 9, 0.3f), Vector3.One, V(0, -1, 0), out hit, Quaternion.Identity, 20));
        Assert.Equal(6, hit.Distance, 0.02f);
        Assert.True(Physics.CheckSphere(V(3, 2.9f, 3), 1));
        Assert.False(Physics.CheckSphere(V(3, 3.1f, 3), 1));
    }

    [Fact]
    public void A_mesh_answers_from_its_front_and_follows_its_vertices()
    {
        var o = new SceneObject("roof");
        o.Transform.SetPose(V(100, 5, 100), Turn.Euler(0, 90, 0));
        Mesh mesh = Meshes.Grid(8, 1, (x, z) => 0.1f * x);
        MeshCollider roof = o.Add<MeshCollider>(m => m.Mesh = mesh);
        Assert.True(Physics.Raycast(V(102, 20, 98), V(0, -1, 0), out RayHit hit));
        Assert.Equal(5.2f, hit.Point.Y, 0.001f);                          // its own x points along -z now
        Assert.False(Physics.Raycast(V(102, 0, 98), V(0, 1, 0), out _));
        Assert.True(Physics.BoxCast(V(102, 20, 98), V(0.5f, 0.5f, 0.5f), V(0, -1, 0), out hit, Quaternion.Identity));
        Assert.Equal(14.25f, hit.Distance, 0.01f);
        Assert.True(Physics.CheckSphere(V(102, 5.7f, 98), 0.6f));
        Assert.False(Physics.CheckSphere(V(102, 5.7f, 98), 0.4f));

        for (int i = 0; i < mesh.Vertices.Length; i++) mesh.Vertices[i].Y = 3;
        roof.Mesh = mesh;
        Assert.True(Physics.Raycast(V(102, 20, 98), V(0, -1, 0), out hit));
        Assert.Equal(8, hit.Point.Y, 0.001f);
    }
}

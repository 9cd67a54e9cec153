/*
 * Builds one excavator rig from its near and coarse models and checks its mesh, its linkages and a
 * track. xUnit makes a new instance for each test, so a pose set in one test doesn't reach the
 * next, while the shared game loop has to be reset before and after. The tests turn parts or set a
 * belt's travel, run the loop where rams and links must catch up, and then compare transforms or
 * vertices.
 */
using System.Numerics;
using Kr.Content;
using Kr.Content.Modelling;
using Kr.Engine;

namespace Content.Tests;

public sealed class ModelRigTests : IDisposable
{
    private readonly SceneObject machine;
    private readonly ModelRig rig;

    public ModelRigTests()
    {
        GameLoop.Reset();
        const string Excavator = "Ostrin_E49_Excavator";
        machine = ModelRig.Create(Models.Assemble(AllModels.Build(Excavator, false), AllModels.Build(Excavator, true)), null);
        rig = machine.Get<ModelRig>()!;
    }

    public void Dispose() => GameLoop.Reset();

    [Fact]
    public void A_model_faces_forward_with_its_fronts_seen_clockwise()
    {
        Vector3 house = rig["House"].Transform.Position, bucket = rig["Bucket"].Transform.Position;
        Assert.True(bucket.Z > house.Z + 4);
        Assert.True(rig["Driver"].Transform.Position.X < -0.8f, "the cab is on the left");

        Mesh mesh = rig["Boom"].Get<MeshRenderer>()!.Mesh!;
        int outwards = 0, count = mesh.Indices.Length / 3;
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            int a = mesh.Indices[i], b = mesh.Indices[i + 1], c = mesh.Indices[i + 2];
            // With X right, Y up and Z forward, corners (0,0,0), (0,1,0), (1,0,0) run clockwise
            // for someone looking along +Z, and their cross product (0,0,-1) points back at them.
            // Triangles without area give 0 and count as outwards.
            if (Vector3.Dot(Vector3.Cross(mesh.Vertices[b] - mesh.Vertices[a], mesh.Vertices[c] - mesh.Vertices[a]), mesh.Normals[a]) >= 0)
                outwards++;
        }
        Assert.True(outwards > count * 0.99, $"{outwards} of {count}");
    }

    [Fact]
    public void Rams_and_links_follow_the_parts_they_hold()
    {
        Quaternion before = rig["BoomRamLeft"].Transform.LocalRotation;
        machine.Transform.SetPose(new(100, 30, 50), Turn.Euler(12, 200, -7));
        GameLoop.Run(0.02f);
        Assert.True(Turn.Angle(before, rig["BoomRamLeft"].Transform.LocalRotation) < 0.1f, "at rest the parts already fit");

        rig["Boom"].Transform.LocalRotation = Turn.Euler(-50, 0, 0);
        rig["Bucket"].Transform.Rotate(new(20, 0, 0));
        GameLoop.Run(0.02f);

        foreach (string ram in new[] { "BoomRamLeft", "BoomRamRight", "StickRam", "BucketRam" })
        {
            // Barrel and rod must look at each other; 0.9999 leaves each about 0.8 degrees off the
            // line between them.
            Transform barrel = rig[ram].Transform, rod = rig[ram + "Rod"].Transform;
            Vector3 way = Vector3.Normalize(rod.Position - barrel.Position);
            Assert.True(Vector3.Dot(way, barrel.Forward) > 0.9999f && Vector3.Dot(way, rod.Forward) < -0.9999f, ram);
        }
        Transform lever = rig["BucketLink"].Transform, bar = rig["BucketLinkBar"].Transform;
        // Both lengths, 0.7128 and 0.648, are written out here, so they must change together with
        // the linkage.
        Vector3 joint = lever.ToWorldPoint(new(0, 0, 0.66f * 1.08f)), other = bar.ToWorldPoint(new(0, 0, 0.60f * 1.08f));
        Assert.True(Vector3.Distance(joint, other) < 0.001f, $"the joint is {Vector3.Distance(joint, other)} m open");
    }

    [Fact]
    public void A_running_track_turns_its_wheels_and_moves_its_shoes()
    {
        SceneObject belt = rig["TrackLeftBelt"];
        belt.Get<BeltRun>()!.Travel = 1;

        Vector3 top = Vector3.Transform(Vector3.UnitY, rig["TrackLeftSprocket"].Transform.LocalRotation);
        Assert.True(top.Z > 0.1f, "driving forwards, a wheel's top goes forwards");

        // After one step, every corner lies where the next shoe lay.
        Mesh mesh = belt.Get<MeshRenderer>()!.Mesh!;
        // Tangents hold each corner's way to the next shoe. With 4900 vertices a shoe has 100, so
        // corner 4850 is compared with 4950 % 4900 = 50, which closes the belt.
        int shoe = mesh.Vertices.Length / 49;
        for (int i = 0; i < mesh.Vertices.Length; i += 97)
        {
            Vector3 next = mesh.Vertices[(i + shoe) % mesh.Vertices.Length];
            Vector3 step = new(mesh.Tangents[i].X, mesh.Tangents[i].Y, mesh.Tangents[i].Z);
            Assert.True(Vector3.Distance(mesh.Vertices[i] + step, next) < 0.002f, $"corner {i}");
        }
    }
}

/*
 * Checks a conveyor belt that fills and empties over time and a hose whose mesh follows a moving
 * arm. Both are built in a callback of Post and watched while Seconds lets time pass. The belt is
 * judged by two values on its material, which mark the start and end of the load, and by whether
 * its grain emitter runs. The hose is judged by the version of its mesh, which changes when it is
 * shaped anew.
 */
using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Game.Tests;

/// <summary>Belts that carry material, and hoses between moving parts.</summary>
public sealed class PartsBeltTests : PartsFixture
{
    /// <summary>
    /// Positions along the belt as fractions of its length: material covers it from start to end.
    /// </summary>
    private static readonly ShaderValue start = "Start", end = "End";

    [Fact]
    public void Material_falls_off_a_belt_once_it_has_come_to_the_end()
    {
        KrConveyorBelt belt = null!;
        KrGrainEmitter grains = null!;
        var look = new Material("Conveyor");
        Post(chassis =>
        {
            var holder = new SceneObject("belt", chassis);
            holder.Add<MeshRenderer>(r => r.Material = look);
            grains = holder.Add<KrGrainEmitter>();
            KrUnloadComponent outlet = holder.Add<KrUnloadComponent>(o =>
            {
                o.machineState = KrMachineState.Function1;
                o.componentParticleSystem = grains;
            });
            belt = holder.Add<KrConveyorBelt>(b =>
            {
                b.machineState = KrMachineState.Function1;
                b.componentOrder = 40;
                b.unloader = outlet;
            });
        });
        belt.SetFillStateProvider(new SceneObject("drum").Add<KrConcreteGathererComponent>(static h =>
        {
            h.machineState = KrMachineState.Always;
            h.isCargoGatherer = true;
        }));
        // The renderer's own material, which the belt writes to. The shared one it was made from
        // has to stay untouched, as checked further down.
        Material own = belt.Get<MeshRenderer>()!.Material!;

        belt.SetActive(true, force: false);
        Seconds(1.5f);
        Assert.False(grains.emits);
        // The load advances by half the belt per second: 1.5 s give 0.75, too little to fall off.
        // After 2.5 s it has arrived, and the value is held at 0.99.
        Assert.Equal(0.75f, own.Values.GetFloat(end), 0.03f);
        Seconds(1);
        Assert.True(grains.emits);
        Assert.Equal(0.99f, own.Values.GetFloat(end), 1e-4f);

        // Switching off without force stops the supply, not the belt. The start now moves along at
        // the same speed, 0.5 after a second, and grains fall until it reaches the end a second
        // later.
        belt.SetActive(false, force: false);
        Seconds(1);
        Assert.True(grains.emits && belt.IsActive);
        Assert.Equal(0.5f, own.Values.GetFloat(start), 0.03f);
        Seconds(1);
        Assert.False(grains.emits || belt.IsActive);
        Assert.Equal(0, own.Values.GetFloat(end));
        Assert.False(look.Values.Has(end));

        belt.SetActive(true, force: false);
        Seconds(2.5f);
        // Forced off with a full belt, the grains stop within the call, while the belt still
        // counts as active.
        belt.SetActive(false, force: true);
        Assert.True(belt.IsActive && !grains.emits);
    }

    [Fact]
    public void A_hose_is_shaped_anew_only_when_its_part_has_moved()
    {
        KrSplineMesh hose = null!;
        KrMovementComponent arm = null!;
        Post(chassis =>
        {
            arm = Boom(chassis, new(0, 2, 0), 0, 60);
            var from = new SceneObject("from", chassis);
            from.Transform.LocalPosition = new(0, 2, -0.5f);
            var to = new SceneObject("to", arm.Object);
            to.Transform.LocalPosition = new(0, 0, 0.5f);
            var holder = new SceneObject("hose", chassis);
            holder.Add<MeshRenderer>();
            hose = holder.Add<KrSplineMesh>(h =>
            {
                h.machineState = KrMachineState.Function1;
                h.componentOrder = 60;
                // One end hangs on the chassis and the other on the arm, so turning the arm has to
                // bend the hose.
                h.splines =
                    [new() { aTransform = from.Transform, bTransform = to.Transform, aMovementComponent = arm, bMovementComponent = arm }];
            });
        });
        Mesh mesh = hose.Get<MeshRenderer>()!.Mesh!;
        // 210 indices are 70 triangles, which fits 8 rings of 5 vertices: 7 gaps of 5 sides with 2
        // triangles each.
        Assert.Equal((40, 210), (mesh.Vertices.Length, mesh.Indices.Length));
        Assert.All(mesh.Vertices, static v => Assert.InRange(v.Z, -0.6f, 0.6f));
        Seconds(0.2f);
        // The version is read after the hose has settled. While the arm rests it mustn't change;
        // otherwise the mesh would be rebuilt for nothing.
        int version = mesh.Version;
        Seconds(0.2f);
        Assert.Equal(version, mesh.Version);
        float before = mesh.Vertices.Max(static v => v.Y);
        arm.SetState(1);
        Seconds(0.1f);
        Assert.NotEqual(version, mesh.Version);
        Assert.True(mesh.Vertices.Max(static v => v.Y) > before + 0.3f);
    }
}

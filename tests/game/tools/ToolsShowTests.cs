/*
 * Checks three kinds of machine parts that show or hold material: the fill plane of a hopper, a
 * wrapper around two beds, and a conveyor belt. Part hangs each one under the same truck and links
 * it to that machine. The tests then call InitComponent and UpdateComponent by hand, so what is
 * seen changes at known moments.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;
using Kr.Shading;

namespace Game.Tests;

/// <summary>What lies in buckets, hoppers and groups of beds, as the player sees it.</summary>
public sealed class ToolsShowTests : TerrainFixture
{
    /// <summary>
    /// A source of filling that the test sets directly. The amount is derived from the state with a
    /// maximum of 2, so the two cannot drift apart, and a state above 1 is not held back here.
    /// </summary>
    private sealed class Hopper : KrMachineComponent, IKrFillState
    {
        public float FillState { get; set; }
        public float MaxFillAmount => 2;
        public double CurrentFillAmount { get => FillState * 2; set => FillState = (float)value / 2; }
        public float VertexVolume => 0.1f;
        public GroundType ContainedMaterial { get; set; }
        public bool ShowInHUD => false;
        public SceneObject SceneObject => Object;
    }

    private readonly KrVehicle truck = new SceneObject("truck").Add<KrVehicle>(static t =>
        t.data.machineID = KrMachine.MachineID.Ostrin_A45_ArticulatedTruck);

    private T Part<T>(string name, Action<T> set) where T : KrMachineComponent, new() => new SceneObject(name, truck.Object).Add<T>(part =>
    {
        // The machine is set before the caller's own settings, so that these may already rely on
        // it.
        part.machine = truck;
        set(part);
    });

    [Fact]
    public void The_surface_in_a_hopper_rises_and_shows_its_material()
    {
        Hopper hopper = Part<Hopper>("hopper", static _ => { });
        KrFillPlaneComponent plane = Part<KrFillPlaneComponent>("plane", p =>
        {
            p.Object.Add<MeshRenderer>();
            p.fillStateProviderComponent = hopper;
            p.yPosBorders = new(0.2f, 1.2f);
            p.scaleXCurve = Curve.Linear(0, 1, 1, 3);
        });
        MeshRenderer seen = plane.Get<MeshRenderer>()!;
        plane.InitComponent();
        // An empty hopper hides the surface and leaves it at the lower border.
        Assert.Equal((false, 0.2f), (seen.Enabled, plane.Transform.LocalPosition.Y));

        hopper.FillState = 0.5f;
        hopper.ContainedMaterial = GroundType.GRAVEL_CARGO;
        plane.UpdateComponent();
        // Half full lies midway between the borders, 0.2 + 0.5 * (1.2 - 0.2) = 0.7, and midway on
        // the curve from 1 to 3, which gives a width of 2.
        Assert.Equal((true, 0.7f, 2), (seen.Enabled, MathF.Round(plane.Transform.LocalPosition.Y, 3), plane.Transform.LocalScale.X));
        Assert.Same(Manager.FindGroundType(GroundType.GRAVEL_CARGO)!.textureStandard,
            seen.Values!.GetTexture(KrStandardShader.MainTextureID));

        hopper.FillState = 1.4f; // heaped
        plane.UpdateComponent();
        // A state of 1.4 would lead to 1.6, but the height stops at the upper border.
        Assert.Equal(1.2f, plane.Transform.LocalPosition.Y, 4);
        hopper.FillState = 0;
        hopper.ContainedMaterial = GroundType.NONE;
        plane.UpdateComponent();
        Assert.False(seen.Enabled);
    }

    [Fact]
    public void Two_beds_are_filled_as_one()
    {
        KrBulkCargoComponent[] beds = [.. Enumerable.Range(0, 2).Select(i => Part<KrBulkCargoComponent>($"bed {i}", b =>
        {
            b.terrainName = $"bed{i}";
            b.canLoadMaterials = [GroundType.SOIL_CARGO];
            b.maxHeightLeft = 1;
            b.maxHeightRight = 1;
        }))];
        KrBulkCargoWrapperComponent both = Part<KrBulkCargoWrapperComponent>("both", w => w.bulkComponents = beds);
        // Until the beds have been initialised the wrapper has to answer with an empty load and
        // not fail.
        Assert.Equal((0, GroundType.NONE), (both.CurrentFillAmount, both.ContainedMaterial));
        foreach (KrBulkCargoComponent bed in beds) bed.InitComponent();
        // No material has been chosen, so the filling takes the one that the beds can load. The
        // amounts of both beds are added up to 50, while the maximum reads 25.
        both.FillState = 1;
        Assert.Equal((25, 50, 1, GroundType.SOIL_CARGO),
            (both.MaxFillAmount, both.CurrentFillAmount, both.FillState, both.ContainedMaterial));
        both.CurrentFillAmount = 20;
        // An amount given to the wrapper is shared evenly, 20 into 10 and 10.
        Assert.All(beds, static bed => Assert.Equal(10, bed.CurrentFillAmount, 0.001));
        both.ContainedMaterial = GroundType.GRAVEL_CARGO; // a mission may ask for it; the load stays what it is
        Assert.Equal(GroundType.SOIL_CARGO, both.ContainedMaterial);
    }

    [Fact]
    public void A_belt_runs_only_while_it_is_on()
    {
        // The renderer gets this very material, so the test can read the moved texture offset from
        // it.
        var rubber = new Material("World", "belt");
        KrConveyorBeltFake belt = Part<KrConveyorBeltFake>("belt", b =>
        {
            b.Object.Add<MeshRenderer>(r => r.Material = rubber);
            b.treadMovementSpeed = new(2, 0);
        });
        belt.InitComponent();
        belt.UpdateComponent();
        Assert.Equal(Vector2.Zero, rubber.GetOffset(KrStandardShader.MainTextureID));
        belt.SetBeltActive(true);
        belt.UpdateComponent();
        // One update moves the texture by speed times the frame's time. The update before the belt
        // was switched on has added nothing.
        Assert.Equal(2 * Clock.Delta, rubber.GetOffset(KrStandardShader.MainTextureID).X, 5);
    }
}

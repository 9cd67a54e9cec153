/*
 * Checks the load of a truck bed, which is a small terrain of 16 by 32 texels of its own. The
 * constructor builds a truck, a ram that takes any angle and the bed, whose terrain is then kept
 * as floor. Tests set the angle with Tip and call UpdateComponent by hand, which lets the bed
 * react to it, while Frames gives the load time to flow. Row 0 is the rear, where the load leaves.
 */
using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.VisualFx;
using static Kr.Scene.Terrain.GroundType;

namespace Game.Tests;

public sealed class TerrainBedTests : TerrainFixture
{
    /// <summary>Stands in any angle that it is told to.</summary>
    private sealed class Tipping : KrMovementComponent
    {
        /// <summary>
        /// Sets the angle at once and moves nothing. The tests call UpdateComponent after it, so
        /// that the bed acts on the new angle.
        /// </summary>
        public void Tip(float degrees) => angle = degrees;
    }

    private readonly KrVehicle truck;
    private readonly Tipping ram;
    private readonly KrBulkCargoComponent bed;
    private readonly KrTerrain floor;

    public TerrainBedTests()
    {
        // The machine's id becomes part of the name under which the cargo is stored, which the
        // last test looks for.
        truck = new SceneObject("truck").Add<KrVehicle>(t => t.data.machineID = KrMachine.MachineID.Ostrin_A45_ArticulatedTruck);
        ram = new SceneObject("ram", truck.Object).Add<Tipping>();
        bed = Create();
        floor = bed.terrain!;
    }

    /// <summary>
    /// Can be called again for the same truck. InitComponent then takes up the cargo that an
    /// earlier bed has stored.
    /// </summary>
    private KrBulkCargoComponent Create()
    {
        KrBulkCargoComponent made = new SceneObject("bed", truck.Object).Add<KrBulkCargoComponent>(b =>
        {
            b.machine = truck;
            b.dumperMovementComponent = ram;
            // The order matters: filled without naming a material, an empty bed takes the first of
            // these.
            b.canLoadMaterials = [SOIL_CARGO, GRAVEL_CARGO];
            // The volume of a full bed, so a FillState of 0.25 stands for 2.
            b.fillAmount = 8;
            b.minBounds = new(-1, 0, -2);
            b.maxBounds = new(1, 0, 2);
            b.maxHeightBack = 0.4f;
            b.maxHeightFront = 1;
            b.maxHeightLeft = 0.8f;
            b.maxHeightRight = 0.8f;
            b.maxHeightCenter = 1.5f;
        });
        made.InitComponent();
        return made;
    }

    /// <summary>
    /// Adds up the heights in all 16 columns, with toRow left out. Rows 0 to 8 are the rear quarter
    /// of the bed.
    /// </summary>
    private static float Load(KrTerrain bed, int fromRow, int toRow)
    {
        float sum = 0;
        for (int y = fromRow; y < toRow; y++)
            for (int x = 0; x < 16; x++) sum += bed.TopTerrain.GetHeightAtIndex(x, y);
        return sum;
    }

    /// <summary>
    /// The bed reaches 1 m to each side, so 0.8 is above it and 1.2 beside it. The mark is green
    /// only if the bucket also has a load.
    /// </summary>
    [Theory, InlineData(0.8f, true, true), InlineData(0.8f, false, false), InlineData(1.2f, true, false)]
    public void The_mark_below_a_full_bucket_turns_green_over_the_bed(float aside, bool hasLoad, bool isGreen) =>
        Assert.Equal(isGreen, BucketMark.TintAt(bed.Transform.ToWorldPoint(new(aside, 0, 1)), hasLoad) is { G: > 1, R: < 0.5f });

    [Fact]
    public void A_full_bed_has_the_shape_of_its_limits()
    {
        // This volume is the sum of all limits, so each texel must end exactly at its own. Despite
        // their name, the minimum heights are here the surface of a full load.
        floor.SpawnVehicleTerrain(floor.stackData.minHeightsHeightSum * floor.HeightToVolumeMultiplier, SOIL_CARGO);

        Assert.Equal([NONE, SOIL_CARGO], Layers(floor));
        // Columns run fastest: i = 264 is column 8 in row 16, the centre, where the limit is 1.5.
        for (int i = 0; i < 16 * 32; i++)
            Assert.Equal(floor.stackData.minimumHeights[i], floor.TopTerrain.GetHeightAtIndex(i % 16, i / 16), 4);
        Assert.Equal(0.4f, floor.GetMinHeightAtIndex(8, 0), 3);
        Assert.Equal(1.5f, floor.GetMinHeightAtIndex(8, 16), 3);
        Assert.True(floor.GetRenderer!.Enabled);
        bed.ClearCargo(refreshFillstate: false);
        Assert.False(floor.GetRenderer!.Enabled);
    }

    [Fact]
    public void A_bed_takes_one_material_and_gives_back_what_it_took()
    {
        Assert.Equal((0, NONE), (bed.CurrentFillAmount, bed.ContainedMaterial));
        // A negative volume asks for material, and the answer is what was really taken, as a
        // positive number. An empty bed gives 0, and so does a positive request further down.
        Assert.Equal(0, bed.SubtractVolume(-1));
        bed.FillState = 1;
        Assert.Equal((1, SOIL_CARGO), (bed.FillState, bed.ContainedMaterial));
        Assert.True(bed.CanLoad(SOIL_CARGO) && !bed.CanLoad(GRAVEL_CARGO));

        Assert.Equal(0.05f, bed.SubtractVolume(-0.05), 4);
        Assert.Equal(7.95, bed.CurrentFillAmount, 3);
        Assert.Equal(0, bed.SubtractVolume(1));
        float rest = bed.SubtractVolume(-5); // only what lies at the outlet: the three rearmost rows, up to column 10
        Assert.InRange(rest, 0.1f, 1);
        Assert.Equal(7.95 - rest, bed.CurrentFillAmount, 3);

        bed.FillState = 0.25f;
        Assert.Equal(2, bed.CurrentFillAmount, 3);
        bed.FillState = 0;
        // After the bed has run empty it forgets its material and accepts gravel, which it refused
        // while soil lay in it.
        Frames(2);
        Assert.Equal((0, NONE, true), (bed.CurrentFillAmount, bed.ContainedMaterial, bed.CanLoad(GRAVEL_CARGO)));
    }

    [Fact]
    public void A_tipped_load_runs_to_the_rear_unless_it_is_locked()
    {
        bed.AddVolume(3);
        double all = Sum(floor);
        float rear = Load(floor, 0, 8);
        ram.Tip(45);
        bed.UpdateComponent();
        // Locked before any frame has passed, so not a grain may move although the bed stands at
        // 45 degrees.
        bed.lockFlowByFillstate = true;
        Frames(20);
        Assert.Equal(rear, Load(floor, 0, 8));

        bed.lockFlowByFillstate = false;
        Frames(100);

        // Unlocked, the load gathers in the rear quarter, and the total stays the same: flowing
        // shifts material but uses none up.
        Assert.True(Load(floor, 0, 8) > rear * 1.8f, $"{rear} became {Load(floor, 0, 8)}");
        Assert.Equal(all, Sum(floor), 0.01);
    }

    /// <summary>
    /// The limit for a remainder lies between 0.03 and 0.5. It is applied when the bed comes down
    /// after tipping, so the same 0.03 stays as long as the bed has not been tipped.
    /// </summary>
    [Theory]
    [InlineData(0.03, false)]
    [InlineData(0.5, true)]
    public void What_still_sticks_to_a_bed_that_was_tipped_is_gone_when_it_comes_down(double left, bool isKept)
    {
        bed.AddVolume(left);
        bed.UpdateComponent();
        Assert.True(bed.InUse); // a little that was loaded stays
        ram.Tip(45);
        bed.UpdateComponent();
        // One degree already counts as down.
        ram.Tip(1);
        bed.UpdateComponent();
        Assert.Equal(isKept, bed.InUse);
    }

    /// <summary>
    /// Without a ram there is no coming down, so even a remainder as small as 0.03 is not cleared
    /// away.
    /// </summary>
    [Fact]
    public void A_hopper_that_never_tips_keeps_the_first_shovelful()
    {
        bed.dumperMovementComponent = null;
        bed.AddVolume(0.03);
        bed.UpdateComponent();
        bed.UpdateComponent();
        Assert.True(bed.InUse);
    }

    /// <summary>
    /// The outlet opens at 15 degrees. The angle alone is not enough, as the empty bed gives off no
    /// grains in either case.
    /// </summary>
    [Theory]
    [InlineData(14.9f, true)]
    [InlineData(15.1f, false)]
    public void The_outlet_opens_when_the_bed_is_tipped_far_enough_and_material_is_there(float angle, bool isClosed)
    {
        KrGrainEmitter grains = new SceneObject("grains", bed.Object).Add<KrGrainEmitter>();
        KrUnloadComponent outlet = grains.Object.Add<KrUnloadComponent>(o => o.componentParticleSystem = grains);
        bed.unloadComponents = [outlet];
        bed.Transform.Position = new(10, 55, 10);
        outlet.SetFillStateProvider(bed);
        ram.Tip(angle);
        bed.UpdateComponent();
        Assert.False(grains.emits);

        bed.AddVolume(3);
        bed.UpdateComponent();
        Assert.Equal((isClosed, !isClosed), (bed.locked, grains.emits));

        // The heap has reached the edge.
        TerrainFixture.Load();
        // From 5 m up, the bed comes down to the height of the untouched ground. The flow is then
        // locked at both angles, as there is no room left below.
        bed.Transform.Position = new(10, 50, 10);
        bed.UpdateComponent();
        Assert.True(bed.LockFlow);
        bed.ClearCargo(refreshFillstate: false);
        bed.UpdateComponent();
        Assert.False(grains.emits);
    }

    [Fact]
    public void Hot_asphalt_steams_until_it_is_gone()
    {
        var pool = new SceneObject("effects").Add<KrParticlePool>();
        pool.templates = new Template?[Enum.GetValues<ParticleType>().Length];
        pool.templates[(int)ParticleType.AsphaltSteam] = new Template("steam",
            static () => new SceneObject("steam").Add<Particles>().Object);
        pool.Init();
        bed.canLoadMaterials = [ASPHALT_HOT_CARGO];
        bed.AddVolume(2);
        bed.UpdateComponent();
        Particles steam = bed.GetInChildren<Particles>()!;
        // The rate follows the area: 1.6 by 3.6 is 5.76 square metres, and a third of that is
        // 1.92.
        Assert.Equal((true, 1.92f), (steam.Emits, MathF.Round(steam.Rate, 2))); // 1.6 m by 3.6 m

        bed.ClearCargo(refreshFillstate: false);
        bed.UpdateComponent();
        KrSteamParticles last = bed.GetInChildren<KrSteamParticles>()!;
        Assert.False(steam.Emits);
        // The steam stops at once, but its object stays under the bed for a while. One more update
        // and a frame are needed before the component is destroyed.
        Frames(6 * 50);
        last.OnUpdate();
        Frames(1);
        Assert.True(last.IsDestroyed);
        // Only the component is gone. The object with the particles went back to the pool, which
        // now hands it out again.
        Assert.Same(steam.Object, pool.GetParticles(ParticleType.AsphaltSteam));
    }

    [Fact]
    public void A_load_is_found_where_its_truck_is_and_kept_with_it()
    {
        TerrainFixture.Load();
        bed.canLoadMaterials = [GRAVEL_CARGO];
        bed.AddVolume(2);
        bed.Transform.SetPose(new(10, 52, 10), Turn.Euler(0, 90, 0));
        // Seen from the bed, this point is 1.9 m to the front and 0.9 m to the left, because the
        // turn swaps the axes. That is the last row, 31, and column 0.
        var above = new Vector3(11.9f, 53, 10.9f); // the front of the bed points east

        KrTerrainTextureIndex found = KrTerrainManager.GetDynamicTerrainTextureIndices(above);
        Assert.Equal((0, 31), (found.x, found.y));
        Assert.Same(floor, KrTerrainManager.GetAnyTerrainAtWorldPosition(above));
        // Two metres to the side is beyond the bed's edge at 1 m, so the site below answers.
        Assert.Equal(SOIL, KrTerrainManager.GetAnyTerrainAtWorldPosition(new(10, 53, 12))!.groundType);
        Frames(3);
        Assert.True(Physics.Raycast(new(10.05f, 60, 10), -Vector3.UnitY, out RayHit hit, 20));
        Assert.InRange(hit.Point.Y, 52.2f, 52.6f);

        bed.OnStore();
        Assert.True(KrProfileManager.ActiveFiles!.Exists("Ostrin_A45_ArticulatedTruck_cargo.td"));
        KrBulkCargoComponent again = Create();
        Assert.Equal(bed.CurrentFillAmount, again.CurrentFillAmount, 0.05); // centimetres
        Assert.Equal([NONE, GRAVEL_CARGO], Layers(again.terrain!));
        // Clearing also deletes the stored cargo. Otherwise the next bed on this truck would begin
        // with the old load.
        again.ClearCargo(refreshFillstate: false);
        Assert.False(KrProfileManager.ActiveFiles!.Exists("Ostrin_A45_ArticulatedTruck_cargo.td"));
        Assert.Equal(0, Create().CurrentFillAmount);
    }
}

/*
 * Lets a digging component work on one terrain cell and compares its load with the volume that the
 * cell loses or gains. The constructor loads the cell and wires bucket, outlet and machine by
 * hand. Work poses the bucket, updates it directly and returns the dug volume, while unloading is
 * driven by calls of outlet.OnParticleCollision in place of falling grains. The bucket and the
 * cell keep their state through a test, so a second Work finds the bucket as full as the first one
 * left it.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Game.Tests;

/// <summary>A bucket of one cubic metre, moved by hand over a site. It opens downwards when it is not turned.</summary>
public sealed class DiggingTests : TerrainFixture
{
    /// <summary>
    /// Degrees about the X axis. At 180 the opening points upwards and the bucket can be full, at 0
    /// it holds nothing.
    /// </summary>
    private const float Curled = 180, Tipped = 0;

    /// <summary>
    /// The middle of a cell 25 m wide, at the height of its untouched ground. The tests go at most
    /// 7 m from here and so stay in the one cell that Work measures.
    /// </summary>
    private static readonly Vector3 place = new(12.5f, Ground, 12.5f);

    private readonly KrTerrain cell;
    private readonly KrDiggingComponent bucket;
    private readonly KrUnloadComponent outlet;

    public DiggingTests()
    {
        cell = Load();
        Frames(3);
        var machine = new SceneObject("machine").Add<KrVehicle>();
        var holder = new SceneObject("bucket", machine.Object);
        var first = new SceneObject("first", holder);
        var second = new SceneObject("second", holder);
        second.Transform.LocalPosition = -Vector3.UnitY;
        outlet = holder.Add<KrUnloadComponent>(o =>
        {
            o.machine = machine;
            o.machineState = KrMachineState.Function1;
        });
        var box = new Mesh { Bounds = new(Vector3.Zero, new(1.2f)) };
        MeshRenderer look = holder.Add<MeshRenderer>(r => r.Mesh = box);
        // A cube of one metre that gives the bucket its inner bounds. It is disabled, so it does
        // not collide with anything.
        BoxCollider inside = holder.Add<BoxCollider>(b =>
        {
            b.Enabled = false;
            b.Size = Vector3.One;
        });
        bucket = holder.Add<KrDiggingComponent>(b =>
        {
            b.showIndicator = false; // it needs the layers of a whole game
            b.machine = machine;
            b.machineState = KrMachineState.Function1;
            b.componentUID = 7;
            b.firstPoint = first.Transform;
            b.secondPoint = second.Transform;
            b.meshRenderer = look;
            b.unloadComponent = outlet;
            b.innerBoundTransforms = [inside];
            b.earthCheckPoints = [Vector3.Zero];
            b.maxHeightChange = 0.05f;
        });
        outlet.InitComponent();
        bucket.InitComponent();
    }

    /// <summary>Holds it there for some frames, turned by so many degrees, and gives the volume that the ground lost.</summary>
    private double Work(Vector3 at, float turn, int frames = 60)
    {
        // Sum adds up heights, and the multiplier turns them into cubic metres. The result is
        // positive when ground was dug away and zero when nothing moved.
        double before = Sum(cell) * cell.HeightToVolumeMultiplier;
        bucket.Transform.SetPose(at, Turn.Euler(turn, 0, 0));
        // No frame passes here, so the number of updates alone decides how long the bucket digs.
        for (; frames > 0; frames--) bucket.UpdateComponent();
        return before - Sum(cell) * cell.HeightToVolumeMultiplier;
    }

    [Fact]
    public void What_the_ground_loses_is_in_the_bucket()
    {
        // Two updates leave the bucket partly filled. A full one would stop digging, and the
        // comparison would tell less.
        double dug = Work(place, Curled, 2);
        Assert.InRange(dug, 0.05, 0.5);
        Assert.Equal(dug, bucket.CurrentFillAmount, 0.001);
        Assert.Equal(GroundType.SOIL_CARGO, bucket.ContainedMaterial);
        Assert.True((cell.GetStateAtPosition(place) & TerrainDataState.EXCAVATED) != 0);

        // Five more places, 1.2 m apart, fill it to the brim. After that even fresh ground to the
        // west loses nothing.
        for (int i = 0; i < 5; i++) Work(place + new Vector3(i * 1.2f, 0, 0), Curled);
        Assert.Equal(1, bucket.FillState);
        Assert.Equal(0, Work(place + new Vector3(-3, 0, 0), Curled));
    }

    /// <summary>
    /// The angle limits how much stays in, not how fast it digs: nothing at 95 degrees, about half
    /// at 110 and all at 125. Six places offer enough ground to reach each limit.
    /// </summary>
    [Theory]
    [InlineData(Tipped, 0)]
    [InlineData(95, 0)]
    [InlineData(110.49f, 0.5f)]
    [InlineData(125, 1)]
    public void The_further_it_is_curled_the_more_it_holds(float turn, float share)
    {
        for (int i = 0; i < 6; i++) Work(place + new Vector3(0, 0, i * 1.2f), turn);
        Assert.Equal(share, bucket.FillState, 0.03f);
    }

    [Fact]
    public void The_statistics_tell_how_much_was_dug()
    {
        KrAdministration.CurrentState = KrAdministration.State.Game;
        double dug = 0;
        for (int i = 0; i < 6; i++)
        {
            // Emptied without giving anything back to the ground, so that each round digs a new
            // load.
            bucket.FillState = 0;
            dug += Work(place + new Vector3(i * 1.4f, 0, 0), Curled);
        }
        Assert.InRange(dug, 2, 9);
        // The statistics hold whole cubic metres, but fractions of single loads have to add up.
        // Six loads of 0.9 make 5.4 and count as 5, whereas cutting each load by itself would give
        // 0.
        Assert.Equal((int)dug, Profile.Data.PlayerStats.DiggedVolumen);
    }

    [Fact]
    public void Materials_do_not_mix()
    {
        // The patch has 9 by 9 points, 0.195 m apart, which is about one texel. It is 0.4 m thick
        // and some 1.6 m wide, so the bucket meets gravel there.
        Vector3 gravel = place + new Vector3(4, 0, 0);
        for (int x = -4; x <= 4; x++)
            for (int y = -4; y <= 4; y++)
                KrTerrainManager.SetHeightDeltaAtWorldPosition(gravel + new Vector3(x, 0, y) * 0.195f, 0.4f, GroundType.GRAVEL, false);
        // One update takes a little soil and leaves room. The zero on the gravel then comes from
        // the other material, not from a full bucket.
        Work(place, Curled, 1);
        Assert.Equal(0, Work(gravel, Curled));
        bucket.FillState = 0;
        Work(gravel, Curled, 2);
        Assert.Equal(GroundType.GRAVEL_CARGO, bucket.ContainedMaterial);
    }

    [Fact]
    public void Ground_that_must_stay_is_left_alone()
    {
        for (int x = 0; x < 128; x++)
            for (int y = 0; y < 128; y++) cell.AddStateAtTextureIndex(x, y, TerrainDataState.UNDIGABLE, false);
        Assert.Equal(0, Work(place, Curled));
    }

    [Fact]
    public void It_tips_out_what_it_holds()
    {
        Work(place, Curled, 3);
        double load = bucket.CurrentFillAmount, ground = Sum(cell);
        Vector3 heap = place + new Vector3(0, 0, -5);
        bucket.Transform.SetPose(heap + new Vector3(0, 3, 0), Turn.Euler(Tipped, 0, 0));
        SceneObject surface = cell.TerrainCollider!.Object;
        // Each call stands for grains that hit the ground and puts down at most a tenth of a full
        // bucket. Twenty calls are more than enough, and the limit keeps a failure from looping
        // for ever.
        for (int i = 0; i < 20 && bucket.FillState > 0; i++) outlet.OnParticleCollision(surface, [heap]);
        Assert.Equal(0, bucket.CurrentFillAmount);
        Assert.Equal(GroundType.NONE, bucket.ContainedMaterial);
        Assert.Equal(load, (Sum(cell) - ground) * cell.HeightToVolumeMultiplier, 0.001);
    }

    [Fact]
    public void On_a_street_it_keeps_its_load_and_says_why()
    {
        Work(place, Curled, 3);
        double load = bucket.CurrentFillAmount;
        List<string> told = [];
        void OnWindow(KrUIWindowData window) => told.Add(((KrUIMessageWindow.KrUIMessageWindowData)window).messageText);
        KrUIWindowController.Requested += OnWindow;
        // Five hits, 20 frames apart, may bring up the message just once.
        for (int i = 0; i < 5; i++)
        {
            outlet.OnParticleCollision(new SceneObject("street"), [place]);
            Frames(20);
        }
        // The event is static, so a handler left on it would also hear the windows of later tests.
        // It is taken off before the assertions, which may throw.
        KrUIWindowController.Requested -= OnWindow;
        Assert.Equal([KrText.cantUnloadHere.Translate()], told);
        Assert.Equal(load, bucket.CurrentFillAmount);
    }

    [Fact]
    public void Only_part_of_a_portion_lies_beside_ground_that_must_stay()
    {
        Work(place, Curled, 10);
        double load = bucket.CurrentFillAmount, ground = Sum(cell);
        Vector3 heap = place + new Vector3(0, 0, -5);
        // The heap at z = 7.5 lies in row 38, as a texel measures about 0.195 m. All rows before
        // it are closed, so the portion falls across the border.
        int row = cell.GetTetxureIndices(heap).y;
        for (int x = 0; x < 128; x++)
            for (int y = 0; y < row; y++) cell.AddStateAtTextureIndex(x, y, TerrainDataState.UNDIGABLE, false);
        outlet.OnParticleCollision(cell.TerrainCollider!.Object, [heap]);
        // A whole portion is a tenth of the maximum. Less than that has landed, and the next line
        // shows that the remainder is still in the bucket.
        Assert.InRange(load - bucket.CurrentFillAmount, 0.02, bucket.MaxFillAmount / 10 - 0.01);
        Assert.Equal(load, bucket.CurrentFillAmount + (Sum(cell) - ground) * cell.HeightToVolumeMultiplier, 0.001);
    }

    [Fact]
    public void A_saved_game_keeps_its_load()
    {
        Work(place, Curled, 3);
        float share = bucket.FillState;
        bucket.OnStore();
        KrMachineComponentPersistence record = bucket.componentData!;
        bucket.FillState = 0;
        // The record is put back after the bucket was emptied, so OnRestore reads just what
        // OnStore wrote.
        bucket.componentData = record;
        bucket.OnRestore();
        Assert.Equal((share, GroundType.SOIL_CARGO), (bucket.FillState, bucket.ContainedMaterial));
    }
}

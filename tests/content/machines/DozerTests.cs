using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Content.Tests;

/// <summary>A bulldozer goes where its driver wants it to, and its blade stays where he has put it.</summary>
public sealed class DozerTests : FleetFixture
{
    private const float West = 100, Size = 50, Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION;

    /// <summary>A site, level with the land round it.</summary>
    public DozerTests()
    {
        KrTerrainSite site = new SceneObject("site").Add<KrTerrainSite>(static s => s.Cover(new(West, Ground, West), (int)Size, (int)Size));
        for (int i = 0; i < 200 && !site.IsReady; i++) Seconds(Clock.Step);
        foreach (GroundCollider land in Scenes.FindAll<GroundCollider>().ToArray())
            if (land.Name == "ground" && IsOnSite(land.Transform.Position + new Vector3(1, 0, 1))) land.Object.Destroy();
    }

    private static bool IsOnSite(Vector3 place) => place.X > West && place.X < West + Size && place.Z > West && place.Z < West + Size;

    [Theory]
    [InlineData(0)]
    [InlineData(0.3f)]
    public void It_turns_as_far_on_a_slow_computer(float bumps)
    {
        const float Fast = 1 / 60f, Slow = 0.025f; // each picture of a computer that draws twenty a second stands for two frames
        MakeBumps(bumps);
        float[] turned = [TurnFor(2, Fast), TurnFor(2, Slow)];
        Assert.InRange(turned[0], 45, 60);
        Assert.Equal(turned[0], turned[1], 2f);
    }

    private static float TurnFor(float seconds, float frame)
    {
        KrMachine dozer = Put(new(125, 0, 125), 0);
        Push("TrackLeft", 1);
        Push("TrackRight", -1);
        GameLoop.Run(seconds, frame);
        Tracks(0);
        GameLoop.Run(1, frame);
        float turned = dozer.MainTransform!.Euler.Y;
        dozer.Object.Destroy();
        Seconds(0.2f);
        return turned;
    }

    /// <summary>From places where the tracks hang over dips and ridges.</summary>
    [Theory]
    [InlineData(117, 123, 70)]
    [InlineData(140, 128, 52)]
    [InlineData(135, 115, 61)]
    public void It_pushes_straight_ahead_on_bumpy_ground(float x, float z, float heading)
    {
        const float MostAside = 8;
        MakeBumps(0.3f);
        KrMachine dozer = Put(new(x, 0, z), heading);
        Vector3 from = dozer.GetPosition();
        Lower(2);
        Tracks(1);
        Seconds(6);
        Assert.True(Vector3.Distance(from, dozer.GetPosition()) > 4, "it sticks");
        Assert.Equal(0, Aside(), MostAside);
        Tracks(-1);
        Seconds(4);
        Assert.Equal(0, Aside(), MostAside);

        float Aside() => Turn.Difference(heading, dozer.MainTransform!.Euler.Y);
    }

    [Fact]
    public void The_blade_comes_down_again_after_backing_over_the_sites_edge()
    {
        KrMachine dozer = Put(new(125, 0, West + 3), 0);
        KrFlattenComponent blade = dozer.GetInChildren<KrFlattenComponent>()!;
        Lower(1.2f);
        float chosen = blade.Height;
        Assert.True(chosen < 0, "it is above the ground");
        Tracks(1);
        Seconds(2);
        Tracks(-1);
        Seconds(8);
        Assert.False(IsOnSite(blade.Transform.Position));
        Assert.True(blade.Height > chosen + 0.2f, "it is carried high on the road");
        Tracks(1);
        Seconds(9);
        Assert.Equal(chosen, blade.Height, 0.06f);
        Assert.True(blade.Load > 0, "it pushes nothing");
    }

    [Fact]
    public void Who_is_held_by_firm_ground_gets_back()
    {
        for (float x = 120; x < 130; x += Texel)
            for (float z = 118; z < 122; z += Texel)
                KrTerrainManager.AddStateAtWorldPosition(new(x, 0, z), TerrainDataState.UNDIGABLE, false);
        KrMachine dozer = Put(new(125, 0, 112), 0);
        Lower(2);
        Tracks(1);
        Seconds(6);
        float held = dozer.GetPosition().Z;
        Assert.True(held < 118, "nothing holds it");
        Tracks(-1);
        Seconds(3);
        Assert.True(dozer.GetPosition().Z < held - 3, $"it came back {held - dozer.GetPosition().Z} m");
    }

    /// <summary>It climbed its own heap until it stood upright, and did not know that it was stuck.</summary>
    [Fact]
    public void Who_raises_the_full_blade_in_a_high_slide_stops_before_the_heap_and_gets_back()
    {
        const float Steepest = 35;
        MakeSlide(118);
        KrMachine dozer = Put(new(125, 0, 110), 0, KrMachine.MachineID.TREVA_Z20_Dozer);
        Lower(2);
        Tracks(1);
        Seconds(20);
        Push("Stick2Vertical", 1);
        float steepest = 0;
        bool isHeld = false, isStuck = false; // the driver is told of both; the earth below decides which comes first
        for (int i = 0; i < 40; i++)
        {
            Seconds(0.2f);
            steepest = MathF.Max(steepest, float.RadiansToDegrees(MathF.Asin(dozer.MainTransform!.Forward.Y)));
            isHeld |= dozer.ForceBrake;
            isStuck |= dozer.machineController!.IsStuck;
        }
        Assert.InRange(steepest, 0, Steepest);
        Assert.True(isHeld || isStuck, "its driver isn't told what helps");
        float held = dozer.GetPosition().Z;
        Push("Stick2Vertical", 0);
        Tracks(-1);
        Seconds(4);
        Assert.True(dozer.GetPosition().Z < held - 3, $"it came back {held - dozer.GetPosition().Z} m");
    }

    /// <summary>Only the blade's end touches it. Its driver was told to raise the blade.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_pushes_against_a_thing_that_stands_fast_is_told_so(bool standsFast)
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        KrMachine dozer = Put(new(125, 0, 110), 0, KrMachine.MachineID.TREVA_Z20_Dozer);
        KrCargoObject van = PutCargo("Cargo_PostVan", new(126.4f, Ground, 118), Quaternion.Identity);
        if (standsFast) van.DeactivateRigidbody(KrCargoObject.CargoState.IsForceStatic);
        Lower(standsFast ? 1 : 0.8f); // a ridge of earth would hold the van, too
        Tracks(1);
        Seconds(8);
        for (int i = 0; i < 40; i++) // it shakes
        {
            Seconds(0.1f);
            Assert.Equal((standsFast, standsFast), (dozer.machineController!.IsStuck, dozer.machineController.IsBarred));
        }
        if (standsFast) Assert.Equal(van, dozer.machineController!.Obstacle!.GetInParents<KrCargoObject>());
        Tracks(-1);
        Seconds(3);
        Assert.False(dozer.machineController!.IsStuck || dozer.machineController.IsBarred, "it is free again");
    }

    [Fact]
    public void The_blade_has_its_load_until_it_backs_up()
    {
        MakeBumps(0.3f);
        KrFlattenComponent blade = Put(new(125, 0, 110), 0).GetInChildren<KrFlattenComponent>()!;
        Lower(2);
        Assert.True(blade.IsDown);
        Tracks(1);
        Seconds(6);
        float pushed = blade.Load;
        Assert.InRange(pushed, 0.05f, 1);
        Tracks(0);
        Seconds(3);
        Assert.InRange(blade.Load, pushed * 0.5f, 1);
        Tracks(-1);
        Seconds(2);
        Assert.Equal(0, blade.Load);
    }

    /// <summary>From beside it, drivers misjudged where they were going.</summary>
    [Fact]
    public void The_view_stays_straight_behind_while_it_pushes_and_backs_up()
    {
        AddInputAndCamera();
        KrMachine dozer = Put(new(125, 0, 108), 0, KrMachine.MachineID.TREVA_Z20_Dozer);
        Lower(2);
        foreach (int way in (ReadOnlySpan<int>)[1, -1, 1])
        {
            Tracks(way);
            Seconds(4);
            Assert.Equal(0, Turn.Difference(dozer.MainTransform!.Euler.Y, KrCameraManager.CurrentCamera!.Transform.Euler.Y), 4f);
        }
    }

    /// <summary>Whoever drives up to a heap and lowers the blade only there would else stand before the ridge behind it.</summary>
    [Fact]
    public void A_blade_that_comes_down_in_a_heap_goes_on_through_it()
    {
        const float Foot = 112, Slope = 0.4f, Highest = 1.2f;
        for (float x = West + 1; x < West + Size - 1; x += Texel)
            for (float z = Foot; z < 120; z += Texel)
                KrTerrainManager.SetHeightDeltaAtWorldPosition(
                    new(x, 0, z), MathF.Min((z - Foot) * Slope, Highest), GroundType.SOIL, true);
        KrMachine dozer = Put(new(125, 0, 107), 0, KrMachine.MachineID.TREVA_Z20_Dozer);
        Tracks(1);
        Seconds(3);
        Tracks(0);
        Lower(3);
        float from = dozer.GetPosition().Z;
        Tracks(1);
        Seconds(6);
        Assert.InRange(dozer.GetPosition().Z - from, 3, 10);
    }

    /// <summary>The crew clears a slide while the player still has his blade in it.</summary>
    [Fact]
    public void Nothing_is_left_before_a_blade_round_which_the_ground_was_levelled()
    {
        MakeSlide(118);
        KrMachine dozer = Put(new(125, 0, 110), 0, KrMachine.MachineID.TREVA_Z20_Dozer);
        KrFlattenComponent blade = dozer.GetInChildren<KrFlattenComponent>()!;
        Lower(1.2f);
        Tracks(1);
        Seconds(12);
        Tracks(0);
        Assert.True(blade.Carried > 0.5, $"it carries {blade.Carried:0.0} m³");
        foreach (int cell in KrTerrainManager.terrainGridIds.ToArray()) KrTerrainManager.terrainGrid[cell]!.SetToBaseHeight(true);
        Push("Stick2Vertical", 1);
        Seconds(2);
        float highest = 0;
        for (float x = -5; x < 5; x += Texel)
            for (float z = -5; z < 5; z += Texel)
                highest = MathF.Max(highest, KrTerrainManager.GetTerrainHeightAtPosition(blade.Transform.Position + new Vector3(x, 0, z)));
        Assert.Equal(Ground, highest, 0.1f);
    }

    private static void MakeSlide(float begins)
    {
        const float High = 2.2f;
        for (float x = West + 1; x < West + Size - 1; x += Texel)
            for (float z = begins; z < West + Size - 1; z += Texel)
                KrTerrainManager.SetHeightDeltaAtWorldPosition(new(x, 0, z), High + 0.3f * MathF.Sin(x * 1.7f) * MathF.Sin(z * 1.3f),
                    GroundType.SOIL, true);
        Seconds(1);
    }

    private static void MakeBumps(float height)
    {
        for (float x = West + 1; x < West + Size - 1; x += Texel)
            for (float z = West + 1; z < West + Size - 1; z += Texel)
                KrTerrainManager.SetHeightDeltaAtWorldPosition(new(x, 0, z), height * MathF.Sin(x * 1.7f) * MathF.Sin(z * 1.3f),
                    GroundType.SOIL, true);
        Seconds(1);
    }

    private static KrMachine Put(Vector3 place, float heading, KrMachine.MachineID kind = KrMachine.MachineID.BR_Z36_Dozer)
    {
        KrMachine dozer = Resources.Create($"KrVehicles/{kind}", place with { Y = Ground + 0.3f },
            Turn.Euler(0, heading, 0))!.Get<KrMachine>()!;
        dozer.Init();
        TakeSeat(dozer);
        return dozer;
    }

    private static void Lower(float seconds)
    {
        Push("Stick2Vertical", -1);
        Seconds(seconds);
        Push("Stick2Vertical", 0);
    }

    private static void Tracks(float speed)
    {
        Push("TrackLeft", speed);
        Push("TrackRight", speed);
    }
}

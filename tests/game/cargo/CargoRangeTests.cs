using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Mission;
using static Kr.KrCargoObject.CargoState;

namespace Game.Tests;

public class CargoRangeTests : CargoFixture
{
    [Theory]
    [InlineData(99.9f, IsDynamic)]
    [InlineData(100, IsStatic)]
    [InlineData(249.9f, IsStatic)]
    [InlineData(250, Undefined)]
    public void A_piece_is_what_its_distance_on_the_map_asks_for(float distance, KrCargoObject.CargoState expected)
    {
        KrCargoManager.CargoRef piece = Put(Bricks, distance);
        if (piece.obj) piece.obj.ActivateRigidbody();
        Player.Transform.Position = Middle with { Y = 90 };
        Frames(2);

        Assert.Equal(expected, piece.obj ? piece.obj.initState : Undefined);
        Assert.Equal(expected == IsDynamic, piece.obj && piece.obj.Body);
    }

    [Fact]
    public void A_piece_that_was_left_is_found_again_where_it_was()
    {
        KrCargoManager.CargoRef piece = Put(Bricks, 20, height: 1);
        Frames(100); // it falls and comes to rest
        Vector3 place = piece.Position;
        Quaternion turn = piece.Rotation;
        Assert.InRange(place.Y, 9.9f, 10.1f);

        Go(400);
        Assert.False(piece.obj);
        Assert.False(piece.data.isInstantiated);
        Assert.Equal(place, piece.Position);

        Go(0);
        Assert.True(piece.obj);
        Assert.InRange(Vector3.Distance(place, piece.Position), 0, 0.02f);
        Assert.InRange(MathF.Abs(Quaternion.Dot(turn, piece.Rotation)), 0.9999f, 1.0001f);
    }

    [Fact]
    public void What_somebody_carries_stays_in_the_scene_and_has_no_body()
    {
        KrCargoManager.CargoRef piece = Put(Bricks, 20);
        new SceneObject("truck").Add<Carrier>().Connect(piece.obj);
        Go(400);
        Assert.True(piece.obj);
        Go(0);
        Assert.Equal(IsStatic, piece.obj!.initState);
    }

    [Fact]
    public void What_may_never_move_is_in_the_scene_however_far_away()
    {
        KrCargoManager.CargoRef piece = Put(Bricks, 400);
        Assert.False(piece.obj);
        piece.data.isForceStatic = true;
        Frames(2);
        Assert.Equal(IsForceStatic, piece.obj!.initState);
        Go(400);
        Assert.Equal(IsForceStatic, piece.obj!.initState);
    }

    [Theory]
    [InlineData(-20)]
    [InlineData(250)]
    public void A_piece_that_left_the_world_comes_back_to_the_yard(float height)
    {
        KrCargoManager.CargoRef piece = Put(Bricks, 20);
        piece.SetPosition(piece.Position with { Y = height }, Quaternion.Identity, SetObjectParams.None);
        Frames(2);
        Assert.True(Yard.ContainsPosition(piece.Position));
        Assert.InRange(piece.Position.Y, 9.5f, 11);
    }

    /// <summary>While that place is taken, it comes to any other on the mission's site.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Cargo_of_a_mission_comes_back_to_its_own_place(bool isTaken)
    {
        Vector3 place = Middle + new Vector3(5, 0.05f, 8);
        StartMission(place, "wall");
        Cargo.InstantiateCargoObject(Beam, place, Quaternion.Identity, "wall", "LoadWalls", "house");
        KrCargoManager.CargoRef piece = Cargo.GetCargoByUID("wall")!;
        piece.SetPosition(place with { Y = -20 }, Quaternion.Identity, SetObjectParams.None);
        if (isTaken) Cargo.InstantiateCargoObject(Bricks, place, Quaternion.Identity);
        Frames(3);
        Assert.True(Yard.ContainsPosition(piece.Position));
        Assert.InRange(piece.Position.Y, 9.9f, 10.1f);
        Assert.Equal(isTaken, Vector3.Distance(place, piece.Position) > 0.1f);
    }

    private void StartMission(Vector3 place, string uid)
    {
        var root = new SceneObject("house");
        KrActionLoadObject walls = root.Add<KrActionLoadObject>(step =>
        {
            step.uid = "LoadWalls";
            step.useWorldPosition = true;
            step.guids = [uid];
            step.positions = [place];
            step.rotations = [Quaternion.Identity];
        });
        KrMissionCondition task = root.Add<Task>(task => task.initActions.Add(walls));
        task.metaData.uid = "Set";
        KrSubmission step = root.Add<KrSubmission>(step => step.conditions.Add(task));
        step.metaData.uid = "Step";
        KrMission mission = root.Add<KrMission>(mission => mission.submissions.Add(step));
        mission.metaData = new() { missionID = "house", evoStages = [KrEVOStage.EVO1] };
        mission.location = Yard;
        mission.State = KrMissionState.Active;
        KrMissionManager.Instance.currentMission = mission;
    }

    private sealed class Task : KrMissionCondition
    {
        public override float CheckCondition() => 0;
    }

    [Fact]
    public void A_piece_without_any_place_is_tried_again_only_now_and_then()
    {
        Yard.cargoSpawnPoints = [];
        KrCargoManager.CargoRef piece = Put(Bricks, 20);
        piece.SetPosition(piece.Position with { Y = -20 }, Quaternion.Identity, SetObjectParams.None);
        Frames(10);
        Assert.True(piece.Position.Y < 0);
        Yard.cargoSpawnPoints = [new(Middle, Quaternion.Identity)];
        Frames(10);
        Assert.True(piece.Position.Y < 0);
        Frames(60);
        Assert.True(piece.Position.Y > 0);
    }

    [Fact]
    public void Unknown_cargo_stays_in_the_book_and_is_told_of_once()
    {
        KrCargoManager.CargoRef piece = Put("Cargo_Dinosaur", 20);
        Frames(10);
        Assert.False(piece.obj);
        Assert.Same(piece, Cargo.GetCargoByUID(piece.data.cargoUID));
        Assert.Single(Logged, static line => line.Contains("'Cargo_Dinosaur'"));
    }
}

/*
 * Plays the drilling mission on a built-in site and checks the pipes, the hole and the soil that
 * the auger moves. The constructor adds three kinds of pipe to the cargo list, and a mission then
 * alternates between SetPipe, which puts the wanted pipe into its slot, and Drill, which lowers
 * the ground and the pipe. Frames lets the mission react after each of these, and the order
 * matters, because the task moves on by steps. The last test leaves the mission out and weighs the
 * soil in the auger against the volume of the terrain.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.KrCargoManager;

namespace Game.Tests;

public class DrillingTests : SiteFixture
{
    public DrillingTests()
    {
        // The long pipe is as long as the other two together: 3.2 + 3.1 = 6.3.
        Cargo.cargoData = [.. Cargo.cargoData, Pipe(CARGOID_DRILLHEAD, 3.2f), Pipe(CARGOID_DRILLPIPE, 3.1f),
            Pipe(CARGOID_COMBINED_DRILLPIPE, 6.3f)];
    }

    /// <summary>
    /// Makes the data of a pipe and registers the function that builds its object under the same
    /// loading path. The root carries a trigger of the full size and a child on another layer
    /// carries the solid box. The length lies along Z.
    /// </summary>
    private static KrCargoObject.CargoData Pipe(string id, float length)
    {
        var entry = new KrCargoObject.CargoData { id = id, loadingPath = "Cargo/" + id, colliderSize = new Vector3(1.1f, 1.1f, length) };
        Resources.Register(entry.loadingPath, () =>
        {
            var root = new SceneObject(id) { Layer = (int)KrLayer.CargoTrigger };
            BoxCollider whole = root.Add<BoxCollider>(box =>
            {
                box.IsTrigger = true;
                box.Size = entry.colliderSize;
            });
            new SceneObject("solid", root) { Layer = (int)KrLayer.CargoObject }.Add<BoxCollider>(box => box.Size = entry.colliderSize);
            root.Add<KrCargoObject>(piece =>
            {
                piece.cargoID = id;
                piece.data = entry;
                piece.mass = 1;
                piece.cargoTrigger = whole;
                piece.mainMeshFilter = root.Add<MeshRenderer>();
            });
            return root;
        });
        return entry;
    }

    private KrMission Create() => Create<KrConditionDrilling>(static _ => { });

    private static KrConditionDrilling HoleOf(KrMission mission) => (KrConditionDrilling)TaskOf(mission);

    /// <summary>The next pipe is let go where the task wants it.</summary>
    private static void SetPipe(KrMission mission, string id)
    {
        // There must be exactly one open slot and it must ask for this pipe, so a call at the
        // wrong step fails here and not later on.
        KrConditionDeliverObjectsTrigger slot = Assert.Single(HoleOf(mission).triggers);
        Assert.Equal(id, slot.CargoID);
        Cargo.InstantiateCargoObject(id, slot.Transform.Position, slot.Transform.Rotation);
        Frames(mission, 12);
        slot.OnUpdate(); // which the mission's manager does
        Frames(mission, 3);
    }

    /// <summary>The rig takes the hole to this depth, and presses the pipe in it three metres down.</summary>
    private static void Drill(KrMission mission, float depth)
    {
        KrConditionDrilling hole = HoleOf(mission);
        Vector3 spot = hole.Spot;
        float height = KrTerrainManager.GetTerrainHeightAtPosition(spot);
        // The depth is measured from Middle.Y and not from the present ground. A second call
        // therefore has to name a greater depth than the first, which the next assertion checks.
        KrTerrainManager.SetHeightAtWorldPosition(spot, Middle.Y - depth, GroundType.SOIL, false);
        Assert.True(height > KrTerrainManager.GetTerrainHeightAtPosition(spot));
        // Exactly one pipe may be connected at this point. After the second pipe has been set this
        // is the combined one.
        KrCargoObject pipe = Cargo.GetCargoByUID(Assert.Single(hole.connectedCargoObjects))!.obj!;
        pipe.Transform.Position -= new Vector3(0, KrConditionDrilling.PIPE_DEPTH, 0);
        Frames(mission, 3);
    }

    [Fact]
    public void A_deep_hole_takes_two_pipes_that_become_one_also_in_a_loaded_game()
    {
        KrMission mission = Create();
        Start(mission);
        SetPipe(mission, CARGOID_DRILLHEAD);
        Assert.Equal(2, HoleOf(mission).Step);
        Drill(mission, KrConditionDrilling.drillingDepthPipe1);
        Assert.Equal((3, 0.5f), (HoleOf(mission).Step, TaskOf(mission).Progress));

        // The mission is passed by reference because the loaded one takes its place. That is why
        // HoleOf is asked again each time: a task kept from before would belong to the old
        // mission.
        SaveAndRestore(ref mission, Create);
        SetPipe(mission, CARGOID_DRILLPIPE);
        Assert.Equal(4, HoleOf(mission).Step);
        // The two pipes are gone from the mission's cargo and the long one has replaced them,
        // while the submission still runs until the second drilling is done.
        Assert.Equal(CARGOID_COMBINED_DRILLPIPE, Assert.Single(Cargo.GetAllMissionCargos(mission.metaData.missionID)).data.cargoID);
        Assert.Equal(0, mission.CurrentSubmissionIndex);

        Drill(mission, KrConditionDrilling.drillingDepthPipe2);
        Frames(mission, 20);
        Assert.Equal(1, mission.CurrentSubmissionIndex);
    }

    /// <summary>Its length is its own Z axis, which points up while it stands.</summary>
    [Fact]
    public void A_fallen_pipe_is_set_on_its_end_again()
    {
        string uid = Cargo.InstantiateCargoObject(CARGOID_DRILLPIPE, Middle + new Vector3(0, 5, 0), Turn.Euler(-90, 0, 0));
        KrCargoObject pipe = Cargo.GetCargoByUID(uid)!.obj!;
        // The pipe hangs five metres up, and without a moving body it keeps the rotation that the
        // test gives it.
        pipe.DeactivateRigidbody(KrCargoObject.CargoState.IsStatic);
        Assert.False(pipe.HasToppled);
        // A turn about Y alone leaves the Z axis level, so the pipe lies flat.
        pipe.Transform.Rotation = Turn.Euler(0, 70, 0);
        Assert.True(pipe.HasToppled);
        pipe.ResetObject();
        Assert.True(pipe.Transform.Forward.Y > 0.999f);
    }

    [Fact]
    public void Whoever_skips_the_drilling_finds_the_hole_and_one_long_pipe()
    {
        KrMission mission = Create();
        Start(mission);
        SetPipe(mission, CARGOID_DRILLHEAD);
        // The spot is read before the skip, since the current task is another one afterwards.
        Vector3 spot = HoleOf(mission).Spot;
        mission.SkipCurrentSubmission();
        Frames(mission, 20);
        Assert.Equal(1, mission.CurrentSubmissionIndex);
        // The hole must be nearly as deep as the long pipe, which is 6.3, and no deeper.
        Assert.InRange(KrTerrainManager.GetTerrainHeightAtPosition(spot), Middle.Y - 6.3f, Middle.Y - 5.5f);
        Assert.Single(Cargo.GetCargosById(CARGOID_COMBINED_DRILLPIPE, excludeMissionObjects: false));
        Assert.Empty(Cargo.GetCargosById(CARGOID_DRILLHEAD, excludeMissionObjects: false));
    }

    [Fact]
    public void The_auger_holds_what_the_ground_has_lost_and_keeps_the_rig_there()
    {
        KrDrillingComponent auger = new SceneObject("rig").Add<KrVehicle>().Object.Add<KrDrillingComponent>(static part =>
        {
            part.augerSize = 5;
            part.distance = 0.67f;
        });
        Vector3 spot = Site.Transform.Position;
        float before = Volume();
        for (int i = 0; i < 60; i++) auger.SetTerrainHeight(spot, auger.augerSize, auger.augerStrength);
        Assert.True(auger.CurrentFillAmount > 1);
        // Volume is taken before and after, and what the terrain has lost must equal what the
        // auger holds, up to rounding.
        Assert.Equal(before - Volume(), auger.CurrentFillAmount, 0.02);

        double load = auger.CurrentFillAmount;
        KrUnloadComponent outlet = auger.Object.Add<KrUnloadComponent>(o => o.machine = auger.machine);
        outlet.InitComponent();
        outlet.SetFillStateProvider(auger);
        float bored = Volume();
        Vector3 heap = spot + new Vector3(4, 0, 0);
        // The soil falls four metres beside the hole. The limit of 30 keeps the loop from running
        // on if the auger does not become empty, and the next assertion then reports it.
        for (int i = 0; i < 30 && auger.FillState > 0; i++) outlet.OnParticleCollision(Ground.TerrainCollider!.Object, [heap]);
        Assert.Equal(0, auger.CurrentFillAmount);
        Assert.Equal(load, Volume() - bored, 0.02);

        auger.ContainedMaterial = GroundType.GRAVEL_CARGO;
        // Gravel was assigned, but an auger goes on reporting soil.
        Assert.Equal(GroundType.SOIL_CARGO, auger.ContainedMaterial);
        auger.CheckInTerrain(spot with { Y = KrTerrainManager.GetTerrainHeightAtPosition(spot) }, auger.augerSize);
        // At the height of the ground the auger counts as in the terrain and may not unload; one
        // metre above the site it may. CheckInTerrain has to be called first, as the answer rests
        // on what it found.
        Assert.True(auger.IsInTerrain && !auger.CanUnloadBeTriggered(updateInTerrainFlag: false));
        auger.CheckInTerrain(spot + new Vector3(0, 1, 0), auger.augerSize);
        Assert.True(auger.CanUnloadBeTriggered(updateInTerrainFlag: false));
    }

    /// <summary>
    /// Adds up the heights above the base level over 128 by 128 points and multiplies by the area
    /// of a cell. Index 130, for example, is the point (2, 1). A hole makes the sum smaller, so
    /// differences between two calls give the soil moved.
    /// </summary>
    private float Volume() =>
        Enumerable.Range(0, 128 * 128).Sum(i => Ground.GetHeightAtIndex(i % 128, i / 128) - Ground.BaseHeight)
        * KrTerrainManager.SITE_TERRAIN_RESOLUTION * KrTerrainManager.SITE_TERRAIN_RESOLUTION;
}

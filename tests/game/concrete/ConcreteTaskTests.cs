/*
 * Follows a concrete task through a mission: its form is built from a template, filled, replaced
 * by a finished slab, begun anew, and saved and loaded. Pour raises the four corners of the slab
 * and runs some frames, so that the mission can check the task. Reload stores the running mission,
 * destroys it and restores the data into a newly created one. The last test hangs the slab under a
 * drilled hole, to count how often the ground is closed.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;

namespace Game.Tests;

/// <summary>A mission whose task is a slab of one square metre, after which another task follows.</summary>
public sealed class ConcreteTaskTests : MissionsFixture
{
    private static readonly Vector3 offset = new(30, 0.1f, 20);

    /// <summary>That of the slab which was built last.</summary>
    private static SceneObject finished = null!;

    private static KrMission CreateSlab() => Create([Slab], [Task()]);

    private static KrMissionCondition Slab(SceneObject parent) => new SceneObject("Slab", parent).Add<KrConditionConcrete>(static task =>
    {
        task.concreteTemplate = new Template("slab", BuildSlab);
        task.offset = offset;
        // Progress is measured against this share, not against a full form. A height of 0.06 fills
        // 0.4 of the form and so gives a progress of 0.5; 0.13 fills about 0.87 and completes the
        // task.
        task.targetState = 0.8f;
    });

    /// <summary>
    /// Runs whenever a task builds its form, so "finished" changes with it: after a reload it
    /// belongs to the loaded mission's slab.
    /// </summary>
    private static SceneObject BuildSlab()
    {
        var root = new SceneObject("slab");
        var form = new SceneObject("form", root);
        var meshes = new SceneObject("meshes", form);
        meshes.Add<MeshRenderer>(static part => part.Mesh = new Mesh
        {
            Vertices = [new(0, 0, 0), new(1, 0, 0), new(0, 0, 1), new(1, 0, 1)],
            Indices = [0, 2, 1, 1, 2, 3],
        });
        finished = new SceneObject("finished", form);
        // Hidden at first, so that finding it active proves that the task has shown it.
        finished.SetActive(false);
        form.Add<KrConcreteLogicParent>(f =>
        {
            f.formMeshes = meshes;
            f.finalStateObject = finished;
        });
        return root;
    }

    private static KrConditionConcrete TaskOf(KrMission mission) => (KrConditionConcrete)mission.submissions[0].conditions[0];

    /// <summary>
    /// Works only while the form exists: Single throws once the task is over and Forms is empty.
    /// The four steps go to (0, 0), (1, 0), (0, 1) and (1, 1), the slab's vertices.
    /// </summary>
    private static void Pour(KrMission mission, float height)
    {
        KrConcreteLogicParent form = TaskOf(mission).Forms.Single();
        for (int i = 0; i < 4; i++) form.SetHeightDeltaAtPosition(offset + new Vector3(i % 2, 0, i / 2), height);
        Frames(mission, 3);
    }

    [Fact]
    public void A_form_is_filled_to_the_wanted_share_and_becomes_a_finished_slab()
    {
        KrMission mission = CreateSlab();
        Start(mission);
        Pour(mission, 0.06f);
        Assert.Equal(0.5f, TaskOf(mission).Progress, 0.01f);
        Assert.False(finished.ActiveSelf);

        Pour(mission, 0.07f);
        Frames(mission, 10);

        Assert.True(TaskOf(mission).IsOver);
        Assert.True(finished.ActiveSelf);
        Assert.Empty(TaskOf(mission).Forms);
    }

    /// <summary>It has its own floor, and the cap of a pile would stand beside it.</summary>
    [Fact]
    public void The_finished_building_takes_the_place_of_what_was_poured()
    {
        KrMission mission = Create([static parent =>
        {
            // The next task hangs below the slab in the same step, so it begins when the slab is
            // done, and its first action then clears the stages that were built.
            KrMissionCondition slab = Slab(parent), next = Task()(slab.Object);
            next.initActions.Add(next.Object.Add<KrActionDeleteObjects>(static remove => remove.clearsStages = true));
            slab.conditions.Add(next);
            return slab;
        }]);
        Start(mission);
        Pour(mission, 0.13f);
        Frames(mission, 10);

        Assert.True(finished.IsDestroyed);
    }

    [Fact]
    public void A_step_that_begins_anew_has_an_empty_form()
    {
        KrMission mission = CreateSlab();
        Start(mission);
        Pour(mission, 0.06f);

        mission.RestartCurrentSubmission();
        Frames(mission, 20);

        // Anything left of the 0.4 poured before would show here.
        Assert.Equal(0, TaskOf(mission).Forms.Single().State);
        Pour(mission, 0.13f);
        Assert.True(TaskOf(mission).Progress > 0.99f);
    }

    [Theory, InlineData(0.06f, false), InlineData(0.13f, true)]
    public void A_loaded_game_has_the_slab_as_it_was(float height, bool isDone)
    {
        KrMission left = CreateSlab();
        Start(left);
        Pour(left, height);
        Frames(left, 10);

        KrMission mission = Reload(left, CreateSlab);

        Assert.Equal(isDone, finished.ActiveSelf);
        // A slab that is done has no form any more, so its state can be asked for only in the
        // other case.
        if (!isDone) Assert.Equal(0.4f, TaskOf(mission).Forms.Single().State, 0.001f);
    }

    /// <summary>
    /// The state has to be stored before the old mission is destroyed. "create" must build the same
    /// tasks as before, because the saved data is laid over them. Restoring is a routine, and needs
    /// the frames at the end to finish.
    /// </summary>
    private static KrMission Reload(KrMission left, Func<KrMission> create)
    {
        KrManagerBase.managerList = [KrMissionManager.Instance];
        Assert.True(KrSerializableObjectManager.SerializeProfile());
        KrMissionPersistence saved = KrSerializableObjectManager.LoadMissionPersistence();
        left.Object.DestroyNow();

        KrMission mission = create();
        KrMissionManager.Instance.currentMission = mission;
        mission.StartRoutine(mission.RestoreMission(saved));
        Frames(mission, 10);
        return mission;
    }

    /// <summary>Loading must not fill up what has been dug there since.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_hole_is_closed_when_its_concrete_has_come_and_never_again(bool isPoured)
    {
        KrMission mission = CreatePile();
        Start(mission);
        Hole hole = HoleOf(mission);
        if (isPoured)
        {
            // Drilling completes the hole's own check and lets the slab below it begin. The hole
            // must stay open until the concrete is in.
            hole.IsDrilled = true;
            Frames(mission, 5);
            Assert.Equal(0, hole.TimesClosed);
            KrConcreteLogicParent form = ((KrConditionConcrete)hole.conditions[0]).Forms.Single();
            // Pour can't be used here, as it expects the slab to be the first condition, and in
            // this mission that is the hole.
            for (int i = 0; i < 4; i++) form.SetHeightDeltaAtPosition(offset + new Vector3(i % 2, 0, i / 2), 0.13f);
        }
        else mission.SkipCurrentSubmission();
        Frames(mission, 20);
        Assert.Equal(1, hole.TimesClosed);

        // The loaded hole is a new object that counts from zero, so one call during the restore
        // would be noticed.
        Assert.Equal(0, HoleOf(Reload(mission, CreatePile)).TimesClosed);
    }

    private static Hole HoleOf(KrMission mission) => (Hole)mission.submissions[0].conditions[0];

    private static KrMission CreatePile() => Create([static parent => new SceneObject("Hole", parent).Add<Hole>(static hole =>
    {
        hole.metaData.uid = "C91";
        var slab = (KrConditionConcrete)Slab(hole.Object);
        // The slab finds the hole to close by this id; being its child in "conditions" only
        // decides when it begins.
        slab.connectedDrillingConditionID = hole.metaData.uid;
        hole.conditions.Add(slab);
    })], [Task()]);

    /// <summary>
    /// Stands in for drilled ground: the test decides when it is drilled, and the counter shows how
    /// often the terrain was asked to close.
    /// </summary>
    private sealed class Hole : KrMissionCondition, IKrPiledGround
    {
        public bool IsDrilled { get; set; }

        public int TimesClosed { get; private set; }

        public override bool InitCondition(KrMissionConditionRestoreData? restoreData) => false;

        public override float CheckCondition() => IsDrilled ? 1 : 0;

        void IKrPiledGround.RemovePipes() { }

        void IKrPiledGround.ResetTerrainHeight() => TimesClosed++;
    }
}

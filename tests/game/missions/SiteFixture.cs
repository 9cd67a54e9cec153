/*
 * Sets up a world with one diggable site and gives tests the means to build, start, step, save and
 * restore a mission on it. AddMore registers the managers and the site, then the constructor puts
 * the game into play, opens the site for construction and waits until its ground is loaded. A test
 * then calls Create, Start and Frames in that order. Start and SaveAndRestore make the mission the
 * manager's current one before its routine runs.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.UI;
using Kr.VisualFx;

namespace Game.Tests;

/// <summary>
/// A company in the middle of a site that can be dug, on which missions with real tasks are played. Windows close at once.
/// </summary>
public abstract class SiteFixture : CargoFixture
{
    private const string SiteID = "Site", MissionID = "Trial";

    protected SiteFixture()
    {
        KrUIWindowController.Requested += Close;
        if (KrUIManager.Instance) KrUIManager.CloseStartMenu();
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Clock.Scale = 1; // the start menu had stopped the time
        KrConstructionSite site = KrConstructionSiteManager.GetSite(SiteID, includeLockedSites: true)!;
        // The ground loads over several frames after this change of state. The assert below stops
        // a test early if 20 are not enough, since Ground reads the first terrain.
        site.SetState(KrConstructionSiteState.Construction, overrideUnlockedCheck: false, isRestore: false);
        Frames(20);
        Assert.True(site.terrainsLoaded);
        Site = site;
    }

    protected KrConstructionSite Site { get; }

    protected KrTerrain Ground => Site.terrains[0].TopTerrain;

    protected override void AddMore()
    {
        IdleManager.Add<KrVisualFxSystem>();
        new SceneObject("ground cells").Add<KrTerrainManager>();
        // Leaves out the first value of the enum and gives each other machine a row that holds
        // only its ID.
        new SceneObject("fleet").Add<KrMachineManager>(static m =>
            m.machineData = [.. Enum.GetValues<KrMachine.MachineID>().Skip(1).Select(Row)]);
        new SceneObject("sites").Add<KrConstructionSiteManager>(static manager => manager.build = static parent =>
        {
            var place = new SceneObject(SiteID, parent);
            // Half the mission's 25 metres along both axes, so the site's corner lies on Middle.
            place.Transform.SetPose(Middle + new Vector3(12.5f, 0, 12.5f), Quaternion.Identity);
            place.Add<KrConstructionSite>(static site =>
            {
                site.siteID = SiteID;
                site.buildingType = KrBuildingType.Special;
                site.evoStage = KrEVOStage.EVO1;
            });
        });
    }

    private static KrMachine.MachineData Row(KrMachine.MachineID id) => new() { machineID = id };

    public override void Dispose()
    {
        // The event is static and outlives the test, so a handler left behind would go on
        // answering windows of later tests.
        KrUIWindowController.Requested -= Close;
        base.Dispose();
    }

    private static void Close(KrUIWindowData window)
    {
        // Calls the callback at once, as if the player had closed the window, so whatever waits
        // for it can go on. Other windows are ignored.
        if (window is KrUIAccomplishmentWindow.KrUIAccomplishmentWindowData done) done.finishedCallback?.Invoke();
    }

    /// <summary>A mission with one step, which has one task and is followed by one that waits for the test.</summary>
    protected KrMission Create<T>(Action<T> set, params Func<SceneObject, KrMissionAction>[] actions) where T : KrMissionCondition, new() =>
        Create(place => place.Add(set), actions);

    protected KrMission Create(Func<SceneObject, KrMissionCondition> add, params Func<SceneObject, KrMissionAction>[] actions)
    {
        var root = new SceneObject(MissionID);
        // The mission takes the site's pose, so positions given in tests count from the site's
        // middle.
        root.Transform.SetPose(Site.Transform.Position, Site.Transform.Rotation);
        return root.Add<KrMission>(mission =>
        {
            mission.metaData = new()
            {
                missionID = MissionID, evoStages = [KrEVOStage.EVO1], needsTerrains = true, xLength = 25, zLength = 25,
            };
            var step = new SceneObject("Step", root);
            var task = new SceneObject("Task", step);
            mission.submissions.Add(step.Add<KrSubmission>(submission => submission.conditions.Add(add(task))));
            // The actions share the task's object and are created after the task, in the order
            // given.
            mission.submissions[0].conditions[0].initActions.AddRange(actions.Select(action => action(task)));
            mission.submissions.Add(new SceneObject("End", root).Add<KrSubmission>(end =>
                end.conditions.Add(new SceneObject("Wait", end.Object).Add<KrConditionDebug>())));
            // Comes after both steps are in place; a test that adds actions later has to call it
            // again.
            mission.UpdateMetaData();
            mission.site = Site;
            mission.location = Site.location;
        });
    }

    protected static KrMissionCondition TaskOf(KrMission mission) => mission.submissions[0].conditions[0];

    protected static void Start(KrMission mission)
    {
        KrMissionManager.Instance.currentMission = mission;
        mission.StartRoutine(mission.StartMission(null));
        Frames(mission, 4);
    }

    /// <summary>What the manager does each frame.</summary>
    protected static void Frames(KrMission mission, int count)
    {
        for (int i = 0; i < count; i++)
        {
            // A mission may end and be destroyed while frames are still counted; the world then
            // runs on without it.
            if (mission) mission.UpdateMission();
            Frames(1);
        }
    }

    /// <summary>Saves the mission, drops it, and takes the same one up again. The world around it stays.</summary>
    protected static void SaveAndRestore(ref KrMission mission, Func<KrMission> create)
    {
        // Limits the save to the mission manager, so nothing else of the world is written.
        KrManagerBase.managerList = [KrMissionManager.Instance];
        Assert.True(KrSerializableObjectManager.SerializeProfile());
        mission.Object.DestroyNow();
        mission = create();
        KrMissionManager.Instance.currentMission = mission;
        mission.StartRoutine(mission.RestoreMission(KrSerializableObjectManager.LoadMissionPersistence()));
        Frames(mission, 10);
    }
}

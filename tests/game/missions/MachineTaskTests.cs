/*
 * Puts a digger and a loader into the machine catalogue and checks, for one kind of task or action
 * at a time, what the player's machines must do to fulfil it. Tests act on the game by setting the
 * state of the digger's parts, by changing the fleet lists of KrMachineManager or by firing the
 * events that the game would fire. Many of them end in Expect, which first does something that
 * must not count and then the thing that must. The digger's parts are wired up by hand in the
 * constructor, with Bucket as a container whose level a test can set directly.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Events;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.UI;
using static Kr.Events.KrUIEventArgs.KrUIEventType;
using static Kr.MachineSystem.KrMachine.MachineID;
using static Kr.UI.KrUIContextMenu;

namespace Game.Tests;

/// <summary>What is asked of the player's machines: only the right machine, doing the right thing, fulfils a task.</summary>
public class MachineTaskTests : SiteFixture
{
    private readonly KrMachine digger, loader;
    private readonly Bucket bucket;
    private readonly KrMovementComponent boom;

    public MachineTaskTests()
    {
        digger = Add(Ostrin_E49_Excavator);
        loader = Add(KR_SemiTrailer_LowLoader);
        bucket = digger.Object.Add<Bucket>();
        // A_boom_is_moved_into_its_range asks for the part by this number, so the two must change
        // together.
        boom = digger.Object.Add<KrMovementComponent>(static part => part.componentUID = 7);
        digger.machineComponents = [bucket, boom];
        // Only the digger gets something that holds material. The loader stays without, and
        // A_machine_that_holds_nothing_is_no_fault_of_the_mission relies on that.
        digger.fillStateProvider = [bucket];
    }

    /// <summary>
    /// Marks the machine as purchased and ties it to its catalogue row in both directions: the row
    /// knows the instance, and the instance knows the row through data. Tests later reach the row
    /// through digger.data.
    /// </summary>
    private static KrMachine Add(KrMachine.MachineID id)
    {
        KrMachine.MachineData row = KrMachineManager.Instance.GetMachineData(id);
        row.machineExistence = KrMachineExistence.Purchased;
        return row.machineInstance = new SceneObject(id.ToString()).Add<KrVehicle>(machine => machine.data = row);
    }

    [Fact]
    public void A_bucket_is_emptied_step_by_step_and_other_material_does_not_count()
    {
        // Filled before the mission starts, because emptying is measured from the level found at
        // the start.
        bucket.FillState = 1;
        KrMission mission = Create<KrConditionMachineFill>(Empty);
        Start(mission);
        bucket.FillState = 0.6f;
        SaveAndRestore(ref mission, () => Create<KrConditionMachineFill>(Empty));
        // From 1 down to the wanted 0.2 is a way of 0.8, and at 0.6 the bucket has covered 0.4 of
        // it, hence 0.5. The start level has to survive saving: a restored task that began to
        // measure at 0.6 would show 0.
        Assert.Equal(0.5f, TaskOf(mission).Progress, 0.001f);
        bucket.ContainedMaterial = GroundType.SOIL_CARGO;
        Frames(mission, 3);
        Assert.Equal(0, TaskOf(mission).Progress);
        // With gravel back in the bucket the earlier progress may return, but 0.6 is still too
        // much. Only 0.1, below the wanted 0.2, ends the task.
        bucket.ContainedMaterial = GroundType.GRAVEL_CARGO;
        Expect(mission, static () => { }, () => bucket.FillState = 0.1f);

        // Sets up both the first mission and the one that the saved state is restored into, so
        // that the two ask for the same thing.
        static void Empty(KrConditionMachineFill task)
        {
            task.holders.machineID = Ostrin_E49_Excavator;
            task.transportType = GroundType.GRAVEL_CARGO;
            task.fillDirection = FillDirection.Empty;
            task.fillState = 0.2f;
        }
    }

    /// <summary>Else the ground below it can't be worked, or a form stands through its engine.</summary>
    [Theory]
    [InlineData(false, true, false)] // it was left there
    [InlineData(true, false, false)] // the player still sits in it, but it can't dig
    [InlineData(true, true, true)]
    public void Where_work_begins_only_the_machine_that_does_it_may_stand(bool isEntered, bool digs, bool stays)
    {
        const float Half = 3;
        KrMachineManager fleet = KrMachineManager.Instance;
        fleet.machineHandler.currentMachine = isEntered ? digger : loader;
        if (digs) digger.data.functionCategories = [new(KrMachineCategory.Excavator, KrMachineCategoryRank.Rank1, 0)];
        fleet.ActiveMachineData.Add(digger.data);
        // The digger stands in the very middle of the area before the mission starts, so it is in
        // the way unless it is the one that works there.
        digger.Transform.Position = Site.Transform.Position;
        Start(Create<KrConditionDigging>(static dig =>
            dig.markerPoints = [new(-Half, 0, -Half), new(-Half, 0, Half), new(Half, 0, Half), new(Half, 0, -Half)]));
        Vector3 place = Site.Transform.ToLocalPoint(digger.GetPosition());
        // The larger of the two offsets tells whether a point lies in a square: (2, 2) gives 2 and
        // is inside the half width of 3, (2, 4) gives 4 and is outside. Height plays no part. The
        // upper limit of 12.5 makes sure that the machine is set down nearby.
        float away = MathF.Max(MathF.Abs(place.X), MathF.Abs(place.Z));
        Assert.True(stays ? away < Half : away is > Half and < 12.5f, $"it stands at {place}");
    }

    /// <summary>Whoever looks for a bucket may try other machines first.</summary>
    [Fact]
    public void A_machine_that_holds_nothing_is_no_fault_of_the_mission()
    {
        // Gathers what is logged as worse than a warning. The loader has nothing to fill, and the
        // task must answer that with a progress of 0 and no error.
        List<string> errors = [];
        Log.Received += Note;
        KrMachineManager.Instance.machineHandler.currentMachine = loader;
        KrMission mission = Create<KrConditionMachineFill>(static task => task.fillState = 0.5f);
        Start(mission);
        Frames(mission, 3);
        Assert.Equal(0, TaskOf(mission).Progress);
        // Changing to the digger in the middle of the mission has to be noticed: its 0.6 is above
        // the wanted 0.5.
        Expect(mission, static () => { }, () =>
        {
            KrMachineManager.Instance.machineHandler.currentMachine = digger;
            bucket.FillState = 0.6f;
        });
        Log.Received -= Note;
        Assert.Empty(errors);

        void Note(LogMessage message) { if (message.Kind is not (LogKind.Info or LogKind.Warning)) errors.Add(message.Text); }
    }

    [Fact]
    public void A_boom_is_moved_into_its_range()
    {
        KrMission mission = Create<KrConditionMovementComponentState>(static task =>
        {
            // The two lists belong together by position: the dozer goes with part 3, the excavator
            // with part 7. The machine selected for the mission below decides which pair counts.
            task.part.machineIDs = [Ostrin_Z80_Dozer, Ostrin_E49_Excavator];
            task.part.componentIDs = [3, 7];
            task.minState = 0.4f;
            task.maxState = 0.6f;
        });
        mission.selectedMachine = Ostrin_E49_Excavator;
        Start(mission);
        // 0.7 lies above the range of 0.4 to 0.6, while 0.6 is its upper end and still counts.
        Expect(mission, () => boom.state = 0.7f, () => boom.state = 0.6f);
    }

    [Fact]
    public void A_machine_is_set_to_work()
    {
        KrMission mission = Create<KrConditionMachineModeSwitched>(static task =>
        {
            task.machineID = Ostrin_E49_Excavator;
            task.nextState = KrMachineState.Function1;
            task.highlightContextMenu = false;
        });
        Start(mission);
        Expect(mission,
            () =>
            {
                // The event names the machine, the state it leaves and the state it enters. First
                // the wrong machine makes the right switch, then the right machine makes it
                // backwards.
                KrEvents.MachineModeSwitched.Fire(null, new(loader, KrMachineState.Drive, KrMachineState.Function1));
                KrEvents.MachineModeSwitched.Fire(null, new(digger, KrMachineState.Function1, KrMachineState.Drive));
            },
            () => KrEvents.MachineModeSwitched.Fire(null, new(digger, KrMachineState.Drive, KrMachineState.Function1)));
    }

    [Fact]
    public void A_machine_is_loaded_onto_the_trailer()
    {
        KrMission mission = Create<KrConditionTransportObject>(static task =>
        {
            task.transporter.machineID = KR_SemiTrailer_LowLoader;
            task.machineToLoad.machineID = Ostrin_E49_Excavator;
        });
        Start(mission);
        Expect(mission,
            () =>
            {
                // The transporter comes before the machine it carries. The first event has the two
                // in swapped roles, the second has them right but unloads.
                KrEvents.TransportMachine.Fire(null, new(load: true, digger, loader));
                KrEvents.TransportMachine.Fire(null, new(load: false, loader, digger));
            },
            () => KrEvents.TransportMachine.Fire(null, new(load: true, loader, digger)));
    }

    /// <summary>The mission comes back before the world begins, in which the machine is tied down again.</summary>
    [Fact]
    public void A_machine_that_was_saved_on_the_trailer_is_still_to_be_unloaded()
    {
        KrProfileManager.ActiveProfile.ProfileVersion = 2.8f;
        KrMachineTransportArea deck = loader.Object.Add<KrMachineTransportArea>(area => area.machine = loader);
        loader.machineComponents = [deck];
        KrMachineManager.Instance.ActiveMachineData.Add(loader.data);
        // Only the saved data say that the excavator is on the deck; nothing in the scene ties it
        // down yet. The data must be in place before OnRestore is called.
        deck.componentData = new KrMachineTransportAreaPersistence { machinesFixated = true, machineIDs = [Ostrin_E49_Excavator] };
        deck.OnRestore();
        KrMission mission = Create<KrConditionTransportObject>(static task =>
        {
            task.direction = KrConditionTransportObject.Direction.Unload;
            task.transporter.machineID = KR_SemiTrailer_LowLoader;
            task.machineToLoad.machineID = Ostrin_E49_Excavator;
        });
        Start(mission);
        // Nothing is done in the first half on purpose. A task that looked only at the scene would
        // find the deck empty and take the machine for unloaded.
        Expect(mission, static () => { }, () => KrEvents.TransportMachine.Fire(null, new(load: false, loader, digger)));
        deck.OnSelfDestruct();
    }

    [Fact]
    public void A_piece_is_taken_up()
    {
        KrMission mission = Create<KrConditionCargoConnected>(static task =>
        {
            task.machineID = Ostrin_E49_Excavator;
            task.cargoID = Bricks;
        });
        Start(mission);
        Expect(mission,
            static () =>
            {
                // Each of these differs from the wanted event in one point: another cargo, another
                // machine, and a piece let go instead of taken up.
                KrEvents.CargoConnected.Fire(null, new(value: true, "piece", Beam, Ostrin_E49_Excavator));
                KrEvents.CargoConnected.Fire(null, new(value: true, "piece", Bricks, Ostrin_Z80_Dozer));
                KrEvents.CargoConnected.Fire(null, new(value: false, "piece", Bricks, Ostrin_E49_Excavator));
            },
            static () => KrEvents.CargoConnected.Fire(null, new(value: true, "piece", Bricks, Ostrin_E49_Excavator)));
    }

    [Fact]
    public void The_player_finds_the_way_home_and_the_map()
    {
        KrMission way = Create<KrConditionStartNavigation>(static task => task.locationType = KrLocationType.Homebase);
        Start(way);
        Expect(way,
            () => KrEvents.NavigationStarted.Fire(null, new(Site.location!)),
            () => KrEvents.NavigationStarted.Fire(null, new(Yard)));
        // The first mission is gone before the second starts, so the two can't react to each
        // other's events.
        way.Object.DestroyNow();

        KrMission map = Create<KrConditionUIEvent>(static task =>
        {
            task.eventType = Map_Open;
            task.eventOnly = true;
        });
        Start(map);
        Expect(map, static () => KrEvents.UIEvent.Fire(null, new(CompanyMenu_Open)),
            static () => KrEvents.UIEvent.Fire(null, new(Map_Open)));
    }

    [Fact]
    public void Who_is_asked_whether_to_store_a_machine_and_says_no_has_not_done_it()
    {
        KrMission mission = Create<KrConditionContextMenu>(static task =>
        {
            task.contextMenuType = ContextMenuType.Machine;
            task.function = ContextMenuFunction.Machine_StoreMachine;
        });
        KrMachineContextMenu menu = digger.Object.Add<KrMachineContextMenu>(part => part.machine = digger);
        // The entry's own action is empty, so choosing it stores nothing, just as when the player
        // is asked and says no.
        KrUIContextMenuItem entry = new(static () => { }, null, ContextMenuFunction.Machine_StoreMachine) { ContextMenu = menu };
        Start(mission);
        KrMissionCondition task = TaskOf(mission);
        ((IKrContextMenuItemValidator)task).ExecuteContextMenuItem(entry);
        Frames(mission, 5);
        Assert.Equal(KrMissionConditionState.Active, task.State);
        // What ends the task is the machine's row turning up among the stored ones, which the
        // choice in the menu alone did not bring about.
        KrMachineManager.Instance.StoredMachineData.Add(digger.data);
        Frames(mission, 5);
        Assert.Equal(KrMissionConditionState.Finished, task.State);
    }

    [Fact]
    public void The_first_of_two_ways_to_do_it_ends_the_other()
    {
        KrMission mission = Create<KrConditionWaitForConditions>(static task =>
        {
            task.oneIsEnough = true;
            task.disableAlternativesOnceTriggered = true;
        });
        KrSubmission step = mission.submissions[0];
        KrConditionDebug[] ways = [step.Object.Add<KrConditionDebug>(), step.Object.Add<KrConditionDebug>()];
        // The two ways become conditions of the same step as the task that waits for them, which
        // names them by their UID. This has to be complete before the mission starts.
        step.conditions.AddRange(ways);
        mission.UpdateMetaData();
        ((KrConditionWaitForConditions)TaskOf(mission)).conditionIDs = [.. ways.Select(static way => way.UID)];
        Start(mission);
        // Only the second way is fulfilled. The step must finish although nobody touches the
        // first.
        Expect(mission, static () => { }, () => ways[1].FulfillCondition());
        Assert.Equal(KrSubmissionState.Finished, step.State); // nobody had to do the rest for the player
    }

    [Fact]
    public void A_mission_fills_a_bucket_by_itself()
    {
        KrMission mission = Create<KrConditionDebug>(static _ => { }, static place => place.Add<KrActionSetMachineFill>(static fill =>
        {
            fill.holders.machineID = Ostrin_E49_Excavator;
            fill.useFillAmount = true;
            fill.fillValue = 1.5f;
        }));
        Start(mission);
        Frames(mission, 3);
        // With useFillAmount the 1.5 is an amount and not a share. The bucket holds at most 2, so
        // its FillState becomes 0.75 and reads back as 1.5.
        Assert.Equal(1.5, bucket.CurrentFillAmount, 0.001);
    }

    [Fact]
    public void A_machine_of_the_mission_comes_beside_what_blocks_its_place()
    {
        KrPoint taken = new(Site.Transform.Position, Quaternion.Identity);
        KrPoint free = new(taken.position + new Vector3(9, 0, 0), taken.rotation);
        // Two places to stand, 9 apart along X. The bricks below are put on the first, which is
        // also the position the action asks for.
        Site.location!.jumpPoints = [taken, free];
        digger.data.footprint = new(new Bounds(new(0, 1.5f, 0), new(3)));
        KrCargoManager.Instance.InstantiateCargoObject(Bricks, taken.position, taken.rotation);
        // The bricks get some frames in the world before the mission looks for a free place.
        Frames(5);
        KrMission mission = Create<KrConditionDebug>(static _ => { }, place => place.Add<KrActionSetMachine>(set =>
        {
            set.machineID = Ostrin_E49_Excavator;
            set.setMachineMethod = KrActionSetMachine.SetMachineMethod.Position;
            set.useWorldPosition = true;
            set.position = taken.position;
        }));

        Start(mission);
        Frames(mission, 5);

        // A machine put down on the bricks would be at 0. The range leaves 4 to either side of the
        // free point at 9.
        Assert.InRange(digger.GetPosition().X - taken.position.X, 5, 13);
    }

    /// <summary>
    /// Takes a started mission whose first submission holds the task and which has a second one to
    /// go on to. The check after the first action is what gives the test its worth: without it, a
    /// task that accepts just anything would pass. Where nothing wrong can be done, an empty action
    /// still proves that the task doesn't finish by itself within 5 frames.
    /// </summary>
    private static void Expect(KrMission mission, Action other, Action wanted)
    {
        other();
        Frames(mission, 5);
        Assert.Equal((KrMissionConditionState.Active, 0), (TaskOf(mission).State, mission.CurrentSubmissionIndex));
        wanted();
        Frames(mission, 20);
        Assert.Equal(1, mission.CurrentSubmissionIndex);
    }

    /// <summary>
    /// Being a machine component and a fill state at once, it can stand in both lists of the
    /// digger.
    /// </summary>
    private sealed class Bucket : KrMachineComponent, IKrFillState
    {
        public float FillState { get; set; }

        public float MaxFillAmount => 2;

        /// <summary>
        /// Only FillState is stored, and the amount is worked out from it: setting 1.5 stores 0.75.
        /// Neither direction limits the value, so a test has to keep to 0 to 2 itself.
        /// </summary>
        public double CurrentFillAmount { get => FillState * MaxFillAmount; set => FillState = (float)value / MaxFillAmount; }

        public float VertexVolume => 0.1f;

        /// <summary>
        /// Starts as gravel, the material that the emptying task asks for, so tests that don't care
        /// about it need not set it.
        /// </summary>
        public GroundType ContainedMaterial { get; set; } = GroundType.GRAVEL_CARGO;

        public bool ShowInHUD => false;

        public SceneObject SceneObject => Object;
    }
}

using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Content.Missions;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Content.Tests;

// Goods and loose material that are brought somewhere, in one tour or in several.
public sealed partial class MachineHintTests
{
    /// <summary>He was led back to the piece that he had just set down at its goal, and told to take it up again.</summary>
    [Fact]
    public void Who_brings_pieces_one_at_a_time_is_led_to_the_next_and_back()
    {
        const float FarAway = 100;
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(DROVIK_VS_D31_DumperCrane);
        Vector3 site = machine.GetPosition(), yard = site + new Vector3(FarAway, 0, 0);
        KrConditionDeliverObjects task = new SceneObject("task").Add<KrConditionDeliverObjects>();
        task.Transform.Position = site;
        task.connectedCargoObjects.Add(PutBricks(site + new Vector3(0, 0.2f, 5)).cargoRef.data.cargoUID);
        KrCargoObject second = PutBricks(yard);
        Act coach = MovingCoach.Hauling(Bricks, Vector2.Zero);
        GiveBricksToClient();
        Assert.Equal(KrText.Hint_toCargo, Told(coach, task));

        KrCargoManager.Instance.DestroyCargoObject(second.cargoRef.data.cargoUID); // and loaded at the yard
        Assert.True(machine.CargoArea!.LoadFromStorage(KrCargoManager.Instance.GetCargoData(Bricks)!));
        GiveBricksToClient();
        task.Transform.Position = site - new Vector3(FarAway, 0, 0);
        Assert.Equal(KrText.Hint_strap, Told(coach, task));
        machine.CargoArea.FixateCargosToggle();
        Assert.Equal(KrText.Hint_cargoToSite, Told(coach, task));
    }

    /// <summary>He was led to pieces that were on their way already, and to those that stood in their places.</summary>
    [Fact]
    public void Who_comes_back_to_the_site_is_led_to_what_nobody_has_fetched_yet()
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(DROVIK_VS_D31_DumperCrane);
        KrMissionCondition task = new SceneObject("task").Add<KrConditionDeliverObjects>();
        task.Transform.Position = machine.GetPosition();
        KrMachine truck = Park(Ostrin_T66_FlatbedTruck, machine.GetPosition() + new Vector3(100, 0, 0));
        Assert.True(truck.CargoArea!.LoadFromStorage(KrCargoManager.Instance.GetCargoData(Bricks)!));
        PutBricks(machine.GetPosition() + new Vector3(0, 0.2f, 5)).cargoRef.data.isForceStatic = true;
        KrCargoObject next = PutBricks(machine.GetPosition() + new Vector3(0, 0, 150));
        GiveBricksToClient();
        Word told = HintOf(MovingCoach.Hauling(Bricks, Vector2.Zero), task);
        Assert.Equal((KrText.Hint_toCargo, next.Transform.Position), (told.Text, told.Goal));
        Assert.Equal(KrTextManager.GetTranslation(Bricks), told.Name);
    }

    /// <summary>In the street, it was to be set down where it didn't count, and then to be taken up again, for ever.</summary>
    /// <param name="aside">Metres from the front edge of the truck's bed to the middle of a yard that is 24 m wide.</param>
    /// <param name="ahead">The same along the truck.</param>
    [Theory]
    [InlineData(18, 0, KrText.Hint_cargoThere)]
    [InlineData(4, 0, KrText.Hint_unstrap)]
    [InlineData(0, 11.5f, KrText.Hint_cargoThere)] // only the edge is in
    [InlineData(0, -12.5f, KrText.Hint_unstrap)] // only the edge is out
    public void Goods_are_unloaded_where_they_count(float aside, float ahead, KrText expected)
    {
        const string Yard = "BuildingMerchantEVO1";
        const float Half = 12;
        FoundCompany();
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(DROVIK_VS_D31_DumperCrane);
        Assert.True(machine.CargoArea!.LoadFromStorage(KrCargoManager.Instance.GetCargoData(Bricks)!));
        GiveBricksToClient();
        machine.CargoArea.FixateCargosToggle();
        Vector3 middle = machine.CargoArea.Transform.ToWorldPoint(new(aside, 0, ahead));
        KrLocationManager.RegisterLocation(new()
        {
            uid = Yard,
            type = KrLocationType.BuildingMerchant,
            center = middle,
            bounds = [middle + new Vector3(-Half, 0, -Half), middle + new Vector3(-Half, 0, Half), middle + new Vector3(Half, 0, Half),
                middle + new Vector3(Half, 0, -Half)],
        });
        KrConditionDeliverObjects task = new SceneObject("task").Add<KrConditionDeliverObjects>();
        task.deliverMethod = KrConditionDeliverObjects.DeliverMethod.Location;
        task.locationID = Yard;
        task.cargoIDs = [Bricks];
        task.cargoAmounts = [1];
        task.InitCondition(null);
        Assert.Equal(expected, Told(
            Coaches.Coach(() => new MovingCoach(_ => middle, KrText.Hint_toCargo, KrText.Hint_cargoThere, Bricks)), task));
    }

    /// <summary>At home, nobody lifts them off the truck again.</summary>
    [Fact]
    public void Who_takes_pallets_home_straps_them_down_and_sends_them_into_the_warehouse_there()
    {
        const float FarAway = 100;
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(DROVIK_VS_D31_DumperCrane);
        KrMissionCondition task = new SceneObject("task").Add<KrConditionCargoStored>();
        KrCargoObject pallet = PutBricks(machine.GetPosition() + new Vector3(FarAway, 0, 0));
        GiveBricksToClient();
        Act coach = MovingCoach.Storing(KrText.Straps_find, Bricks);
        Assert.Equal(KrText.Straps_find, Told(coach, task));

        KrCargoManager.Instance.DestroyCargoObject(pallet.cargoRef.data.cargoUID); // and loaded there
        Assert.True(machine.CargoArea!.LoadFromStorage(KrCargoManager.Instance.GetCargoData(Bricks)!));
        GiveBricksToClient();
        Assert.Equal(KrText.Hint_strap, Told(coach, task));
        machine.CargoArea.FixateCargosToggle();
        Assert.Equal(KrText.Straps_home, Told(coach, task));
        Vector3 home = Layout.Shared["HomebaseEVO1"].FromMiddle(30); // right behind the gate
        machine.SetObject(home, Quaternion.Identity, SetObjectParams.Reset, ResetObjectType.SetPosition);
        Assert.Equal(KrText.Straps_send, Told(coach, task));
    }

    /// <summary>All the way to the second pallet he was told to send the first one into the warehouse.</summary>
    /// <param name="away">Metres from home to the player.</param>
    /// <param name="second">Metres from home to the second pallet.</param>
    [Theory, InlineData(30, 300, false, KrText.Straps_send), InlineData(60, 300, false, KrText.Straps_find),
        InlineData(60, 20, false, KrText.Straps_send), InlineData(280, 300, true, null)]
    public void Who_has_left_a_pallet_in_his_yard_is_led_to_the_next(float away, float second, bool isOnForks, KrText? expected)
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(DROVIK_VS_D31_DumperCrane);
        Vector3 home = Layout.Shared["HomebaseEVO1"].FromMiddle(0);
        machine.SetObject(home + away * Vector3.UnitX, Quaternion.Identity, SetObjectParams.Reset, ResetObjectType.SetPosition);
        PutBricks(home);
        KrCargoObject next = PutBricks(home + second * Vector3.UnitX);
        next.IsForked = isOnForks;
        GiveBricksToClient();
        var coach = (KrActionCoach)MovingCoach.Storing(KrText.Straps_find, Bricks).Build(new SceneObject("coach"), null!);
        KrMissionCondition task = new SceneObject("task").Add<KrConditionCargoStored>();
        Word? told = coach.guide!.Look(task);
        Assert.Equal(expected, told?.Text);
        if (expected == KrText.Straps_find) Assert.Equal(next.Transform.Position, told!.Value.Goal);
    }

    /// <summary>Once the bricks were in the warehouse, nobody said anything about the wood.</summary>
    [Fact]
    public void Each_pallet_that_has_to_go_home_has_a_coach_until_it_is_there()
    {
        KrMission straps = Array.Find(AllMissions.Plans, static plan => plan.Id == "EVOI_GameStart_25x25_03")!.Build().Get<KrMission>()!;
        KrConditionCargoStored[] pallets = [.. MissionTasks.Of(straps).OfType<KrConditionCargoStored>()];
        Assert.Equal(2, pallets.Length);
        Assert.All(pallets, static pallet => Assert.Single(pallet.initActions.OfType<KrActionCoach>()));
    }

    /// <summary>A mission has laid them out.</summary>
    private static void GiveBricksToClient()
    {
        foreach (KrCargoManager.CargoRef piece in KrCargoManager.Instance.GetCargosById(Bricks, false)) piece.data.isMissionObject = true;
    }

    /// <summary>
    /// The beams needed a trailer, and nobody said so: in a tractor he was told to change to a truck, and in a small truck to another.
    /// </summary>
    /// <param name="ahead">Metres from the trailer to the tractor.</param>
    [Theory, InlineData(DROVIK_VX_Tractor, 70, 0, KrText.Hint_toTrailer), InlineData(DROVIK_VX_Tractor, -12, 0, KrText.Hint_toTrailer),
        InlineData(DROVIK_VX_Tractor, 14, 180, KrText.Hint_tailToTrailer), InlineData(DROVIK_VX_Tractor, 14, 0, KrText.Hint_backToTrailer),
        InlineData(DROVIK_VX_Tractor, 4.3f, 0, KrText.Hint_couple), InlineData(DROVIK_VS_D31_DumperCrane, 20, 0, KrText.Hint_tractor)]
    public void Who_needs_a_trailer_for_his_goods_is_led_to_it_and_couples_it(
        KrMachine.MachineID seat, float ahead, float turn, KrText expected)
    {
        const string Beam = "Cargo_SteelBeam_Main";
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(seat);
        machine.SetObject(machine.GetPosition(), Turn.Euler(0, turn, 0), SetObjectParams.Reset, ResetObjectType.SetPosition);
        KrMachine trailer = Park(KR_SemiTrailer_Flatbed, machine.GetPosition() - new Vector3(0, 0, ahead));
        Own(trailer);
        Own(seat == DROVIK_VX_Tractor ? machine : Park(DROVIK_VX_Tractor, new(30, 0, 5)));
        Seconds(1);
        KrMissionCondition task = InStep(Wants(90, Beam), KrMachineCategoryRank.Rank3);
        Act coach = SettingCoach.Setting(new(0, 90), KrText.Hint_buySteel, seller: new Vector3(1));
        Assert.Equal(expected, Told(coach, task));
        if (expected != KrText.Hint_couple) return;
        machine.GetInChildren<KrMachineCouplingActive>()!.ToggleMachineConnection();
        Assert.Equal(KrText.Hint_buySteel, Told(coach, task));
        Assert.True(trailer.CargoArea!.LoadFromStorage(KrCargoManager.Instance.GetCargoData(Beam)!));
        Assert.Equal(KrText.Hint_strapTrailer, Told(coach, task)); // only trucks with a crane of their own were told
        trailer.CargoArea.FixateCargosToggle();
        Assert.Equal(KrText.Hint_cargoToSite, Told(coach, task));
    }

    /// <summary>The dumper's bed was too short, and every other truck of his, too.</summary>
    [Fact]
    public void Who_has_no_truck_that_is_large_enough_is_sent_to_a_dealer()
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        FoundCompany();
        machine = Drive(Torrick_Ridge_Sundrel_Dumper);
        Own(machine);
        KrMissionCondition task = InStep(Wants(90, "Cargo_SteelBeam_Main"), KrMachineCategoryRank.Rank3);
        Assert.Equal(KrText.Hint_longerTruck,
            Told(SettingCoach.Setting(new(0, 90), KrText.Hint_buySteel, seller: new Vector3(1)), task));
    }

    private static void Own(KrMachine machine) => Own(machine.data.machineID).machineInstance = machine;

    /// <summary>The step asks for a truck.</summary>
    private static KrMissionCondition InStep(KrMissionCondition task, KrMachineCategoryRank rank)
    {
        var wanted = (KrConditionDeliverObjects)task;
        wanted.rank = rank;
        wanted.cargoIDs = [.. wanted.triggers.Select(static slot => slot.CargoID)];
        wanted.priority = KrMissionConditionPriority.Important;
        wanted.metaData.requiredFunctionCategories = [new(KrMachineCategory.TransportGoods, rank, 0)];
        KrSubmission step = new SceneObject("step").Add<KrSubmission>();
        step.conditions.Add(task);
        task.Parent = step;
        return task;
    }

    /// <summary>"Take it", "lower it to the ground" and "take it" followed each other: no truck had come for it.</summary>
    [Fact]
    public void A_crane_takes_up_what_has_to_go_elsewhere_when_a_truck_stands_beside_it()
    {
        const float FarAway = 200;
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(BR_M60_MobileCrane);
        PutBricks(machine.GetPosition() + new Vector3(0, 0.2f, 12));
        GiveBricksToClient();
        KrMissionCondition task = new SceneObject("task").Add<KrConditionDeliverObjects>();
        task.Transform.Position = machine.GetPosition() + new Vector3(FarAway, 0, 0);
        Act coach = MovingCoach.Hauling(Bricks, Vector2.Zero);
        Assert.Equal(KrText.Hint_goodsTruck, Told(coach, task));
        KrMachine truck = Park(Ostrin_T66_FlatbedTruck, machine.GetPosition() + new Vector3(8, 0, 8));
        Own(truck);
        Assert.Equal(KrText.Hint_craneReady, Told(coach, task));

        KrHookComponent hook = LiftBricks();
        Assert.Equal(KrText.Hint_notWanted, Told(coach, task)); // these are his own
        Assert.Null(hook.GoalOfLoad);
        GiveBricksToClient();
        Assert.Contains(Told(coach, task), (KrText[])[.. wayThere, KrText.Hint_turnToTruck]);
        KrCargoObject load = hook.ConnectedCargo!;
        load.DeactivateRigidbody(KrCargoObject.CargoState.IsForceStatic);
        load.Transform.Position = truck.CargoArea!.FindRoomFor(load)!.Value + Vector3.UnitY / 2;
        Seconds(0.5f);
        Assert.Equal(KrText.Hint_fitsOnTruck, Told(coach, task));
        truck.SetObject(new(5 - FarAway / 4, Ground, 5), Quaternion.Identity, SetObjectParams.Reset, ResetObjectType.SetPosition);
        Assert.Equal(KrText.Hint_truckFirst, Told(coach, task));
    }

    /// <summary>The truck had come, and the crane hadn't: he was sent from one seat to the other and back.</summary>
    [Fact]
    public void Who_has_brought_the_truck_fetches_the_crane()
    {
        const float FarAway = 200;
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(BR_M60_MobileCrane);
        KrMachine truck = Park(Ostrin_T66_FlatbedTruck, machine.GetPosition() + new Vector3(FarAway, 0, 0));
        Own(truck);
        KrMissionCondition task = new SceneObject("task").Add<KrConditionDeliverObjects>();
        task.Transform.Position = truck.GetPosition();
        Assert.True(truck.CargoArea!.LoadFromStorage(KrCargoManager.Instance.GetCargoData(Bricks)!));
        GiveBricksToClient();
        Act coach = MovingCoach.Hauling(Bricks, Vector2.Zero);
        Assert.Equal(KrText.Hint_craneToSite, Told(coach, task));
    }

    /// <summary>Over the bed, a load belonged to a place out of reach behind it: down onto the truck, up again, and so on.</summary>
    [Fact]
    public void A_load_goes_to_a_place_in_reach_before_one_that_is_nearer_to_the_hook()
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        machine = Drive(BR_M60_MobileCrane);
        KrHookComponent hook = LiftBricks();
        PlayersCrane crane = PlayersCrane.Find(null)!;
        Vector3 middle = machine.GetPosition(), way = Vector3.Normalize((hook.Transform.Position - middle) with { Y = 0 });
        float reach = 0;
        while (crane.Reaches(middle + reach * way)) reach++;
        hook.Transform.Position = middle + (reach - 1) * way + new Vector3(0, 8, 0);
        var task = (KrConditionDeliverObjects)Wants(0);
        task.triggers.Add(((KrConditionDeliverObjects)Wants(0)).triggers[0]);
        task.triggers[0].Transform.Position = middle + (reach + 1) * way;
        task.triggers[1].Transform.Position = middle + reach / 2 * way;
        var coach = (KrActionCoach)SettingCoach.Setting(Vector2.Zero, KrText.Hint_takeUp, seller: new Vector3(1))
            .Build(new SceneObject("coach"), null!);
        coach.guide!.Look(task);
        Assert.Equal(task.triggers[1].Transform.Position, hook.GoalOfLoad);
    }

    /// <summary>"Fill the drum" stayed until a large one was full, and that cost far more than the contract says.</summary>
    /// <param name="has">Cubic metres in the drum, for two forms that take three.</param>
    [Theory, InlineData(2.8f, true, KrText.Hint_fillDrum), InlineData(3.1f, true, KrText.Hint_toBoards),
        InlineData(1.2f, false, KrText.Hint_toBoards), InlineData(0.6f, false, KrText.Hint_concreteChute)]
    public void A_large_drum_is_filled_with_what_the_forms_take(float has, bool isBelowChute, KrText expected)
    {
        machine = Drive(Ostrin_T66_Mixer_8x6);
        machine.concreteGatherer!.CurrentFillAmount = has;
        KrSubmission step = new SceneObject("step").Add<KrSubmission>();
        KrMissionCondition[] tasks = [Forms(0.2f), Forms(0.2f)];
        foreach (KrMissionCondition task in tasks)
        {
            task.bulk = new(GroundType.CONCRETE, 1.5f);
            task.Parent = step;
            step.ActiveConditions.Add(task);
        }
        KrGravelPlantUnloader chute = new SceneObject("chute").Add<KrGravelPlantUnloader>();
        chute.suppliedMaterial = GroundType.CONCRETE;
        chute.Transform.Position = machine.concreteGatherer.Transform.Position + (isBelowChute ? 0 : 100) * Vector3.UnitX;
        chute.Init();
        chute.OnUpdate();
        Assert.Equal(expected, Told(PouringCoach.Pouring(new(0, 100), Plant), tasks[0]));
        chute.Object.Destroy();
    }

    /// <summary>For a small beach, players bought several times the sand that the contract names.</summary>
    [Theory, InlineData(5, KrText.Hint_bringBack), InlineData(14, KrText.Hint_toChute)]
    public void A_large_truck_is_filled_with_what_the_task_takes(float wanted, KrText expected)
    {
        machine = Drive(CV_K88_Dumper);
        machine.GetInChildren<KrBulkCargoComponent>()!.CurrentFillAmount = 5;
        KrMissionCondition task = new SceneObject("task").Add<KrConditionUnloadBulk>();
        task.bulk = new(GroundType.SOIL_CARGO, wanted);
        Assert.Equal(expected, Told(FillingCoach.Filling(new(0, 100), Plant, "SOIL"), task));
    }

    /// <summary>It began anew after each pause: a load that swings left its place for a moment, and was to be turned for ever.</summary>
    [Fact]
    public void Advice_lasts_for_its_time_in_all()
    {
        const float Pause = 3;
        var advice = new Patience(2);
        float told = 0;
        for (int i = 0; i < 3; i++, Seconds(Pause))
            for (float time = 0; time < 1.5f; time += 0.1f, Seconds(0.1f))
                if (advice.Lasts(true)) told += 0.1f;
        Assert.InRange(told, 1.8f, 2.4f);
    }
}

using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Content.Missions;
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
        Act coach = MovingCoach.Hauling(Bricks, 2, yard, Vector2.Zero);
        Assert.Equal(KrText.Hint_toCargo, Told(coach, task));

        KrCargoManager.Instance.DestroyCargoObject(second.cargoRef.data.cargoUID); // and loaded at the yard
        Assert.True(machine.CargoArea!.LoadFromStorage(KrCargoManager.Instance.GetCargoData(Bricks)!));
        task.Transform.Position = site - new Vector3(FarAway, 0, 0);
        Assert.Equal(KrText.Hint_strap, Told(coach, task));
        machine.CargoArea.FixateCargosToggle();
        Assert.Equal(KrText.Hint_cargoToSite, Told(coach, task));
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

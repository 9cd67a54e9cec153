using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>
/// Who has his loaded truck brought to a site on which a house grows sees it from outside: he stood in the shell, with columns and
/// balconies all over the picture. He is told what comes next there, and not to strap down what is to be taken off.
/// </summary>
public sealed class KeepsTheGlass : MissionJourney
{
    private const string Hotel = "EVOIII_HighRise_50x50_01";

    private const int Plenty = 1_000_000;

    /// <summary>Metres from the middle of a place within which one is there.</summary>
    private const float Near = 100;

    /// <summary>The part of the mission in which glass is set.</summary>
    private const int Glazing = 1;

    /// <summary>Seconds between two pictures, and for which a house may hide something while the view turns.</summary>
    private const int Apart = 5, MostHidden = 5;

    private KrHookComponent hook = null!;
    private string stage = "";
    private int looks, hidden;
    private double lastLook;

    protected override void Play()
    {
        AwaitCompanies();
        BeginAfter(20, [], Hotel, () =>
        {
            GiveMachines(Ostrin_T66_FlatbedTruck);
            GiveMachines(BR_S81_TowerCrane);
            Company.AdjustPlayerMoney(Plenty);
            Company.PlayerUnlockedEVOStage = KrEVOStage.EVO3; // else the streets before the site are closed to it
        });
        for (int part = 0; part < Glazing; part++)
        {
            AwaitWork(Hotel, part);
            SkipPart(() => IsAt(Hotel, part), $"part {part + 1}");
        }
        AwaitWork(Hotel, Glazing);
        SitIn(Ostrin_T66_FlatbedTruck);
        KrMachine truck = KrMachineManager.CurrentMachine!;
        BuyGlass(truck);
        KrCargoObject.CargoData cargo = KrCargoManager.Instance.GetCargoData(Goods.GlassFront)!;
        Check(truck.CargoArea!.LoadFromStorage(cargo), "the bed takes it");
        SwitchTo(KrMachineState.Function1); // he drives off with the legs out, and nothing strapped
        Pass(3);
        JumpTo(truck, Mission!.location!);
        Console.WriteLine($"{Hotel}, at once: {Words}");
        Pass(3);
        See(Hotel);
        Console.WriteLine($"{Hotel}: {Words}; {truck.GetPosition() - Mission!.Transform.Position}, {truck.MainTransform!.Forward}");
        Check(!Says(Words, KrText.Hint_strap), $"he isn't told to strap down what is to be taken off: {Words}");
        Check(!IsUnderRoof(KrCameraManager.CameraPositionBuffered), "the view stands under the open sky");
        LiftByTruck(truck);
        LiftByTower();
    }

    private void LiftByTruck(KrMachine truck)
    {
        SwitchTo(KrMachineState.Function1);
        Until(() => truck.isStabilized, "the truck stands on its legs", 40);
        new TruckCraneDriver(truck, Step).Unfold();
        LookAtHook("truck's crane");
    }

    private void LiftByTower()
    {
        KrMachine crane = KrMachineManager.Instance.GetMachine(BR_S81_TowerCrane)!;
        Until(() => Mission!.craneArea.AddMachineAsCraneAreaMachine(crane.data), "the crane stands on its pad", 30);
        SitIn(crane.data.machineID);
        Pass(2);
        SetPane(crane);
        LookAtHook("tower crane");
        Vector3 place = Task<KrConditionDeliverObjects>()!.triggers[0].Transform.Position;
        var driver = new TowerCraneDriver(crane, Step);
        driver.Hoist(place.Y + 3);
        driver.GoOver(place);
        LookAtHook("tower crane over the house");
        Vector3 street = OnSite(3, -14);
        driver.Hoist(place.Y + 6);
        driver.GoOver(street);
        driver.Hoist(street.Y + 5);
        LookAtHook("tower crane before the house");
    }

    /// <summary>In the view that he begins with, he always sees the hook and what it comes down on.</summary>
    private void SetPane(KrMachine crane)
    {
        hook = crane.GetInChildren<KrHookComponent>()!;
        var driver = new TowerCraneDriver(crane, Watch);
        KrConditionDeliverObjectsTrigger slot = Slots.First();
        Vector3 place = slot.Transform.Position;
        stage = "to the truck";
        driver.Hoist(place.Y + 6);
        Check(driver.TakeUp(FindPiece(slot.CargoID)), "the hook takes a pane");
        stage = "with the pane";
        driver.Hoist(place.Y + 9);
        Check(driver.SetDown(place, 4, slot.Transform.Euler.Y), "the pane is let go");
        Check(hidden <= MostHidden, $"a house hides the hook, or what is below it, for {hidden} of {looks} seconds");
    }

    private void Watch()
    {
        Step();
        if (Clock.UnscaledNow < lastLook + 1) return;
        lastLook = Clock.UnscaledNow;
        Vector3 place = hook.Transform.Position, ground = place - (hook.HeightOverGround - 1) * Vector3.UnitY;
        bool seesHook = IsFree(place), seesGround = IsFree(ground);
        if (!seesHook || !seesGround) hidden++;
        if (looks++ % Apart == 0) Picture($"{stage} {looks:000}");
        float yaw = Turn.ToEuler(Camera.Main!.Transform.Rotation).Y;
        Console.WriteLine($"{looks} {stage}: hook {seesHook}, ground {seesGround}, yaw {yaw:0}, {hook.HeightOverGround:0} m high, {Words}");
    }

    private static bool IsFree(Vector3 place) =>
        Camera.Main!.WorldToView(place) is { Z: > 0, X: > 0 and < 1, Y: > 0 and < 1 } && !Physics.Linecast(
            place, KrCameraManager.CameraPositionBuffered, out _, KrLayerManager.Mask(KrLayer.Default), TriggerQuery.Ignore);

    /// <summary>From the view that he begins with, and from near the hook.</summary>
    private void LookAtHook(string name)
    {
        foreach (KrCameraTarget view in KrCameraManager.GetCameraTargets(KrMachineState.Function1).ToArray())
        {
            if (!view.defaultForState && view is not KrCameraTargetHook) continue;
            KrCameraManager.SetCameraTarget(view, clearCurrentSelected: true);
            Pass(3);
            See($"{name} {view.CameraName}");
            Check(!IsUnderRoof(KrCameraManager.CameraPositionBuffered), $"the {name} is seen from under the open sky");
        }
    }

    private void JumpTo(KrMachine truck, KrLocation place)
    {
        Check(truck.SetToLocation(place, includeGlobalPoints: true, calcDeliveryCost: false, SetObjectParams.ResetStore, instant: false),
            $"there is room at {place.uid}");
        Until(() => KrAdministration.GameRunning && !KrAdministration.GameLoading
            && KrUtil.Distance2d(truck.GetPosition(), place.center) < Near, $"the truck is at {place.uid}", 60);
        Pass(1);
    }

    /// <summary>The panes stand in the yard then, and he reads so.</summary>
    private void BuyGlass(KrMachine truck)
    {
        const string Works = "SteelFactoryEVO3";
        JumpTo(truck, KrLocationManager.Instance.GetLocation(Works)!);
        KrUIManager.ShowLocationMenu(KrLocationManager.Instance.GetLocation(Works)!);
        Arrive(KrUIScreen.ScreenType.SteelFactory);
        Pass(1);
        Order(Goods.GlassFront, 3, IntoTheYard);
        See("glass in the yard");
        Check(KrCargoManager.Instance.GetCargosById(Goods.GlassFront, excludeMissionObjects: true).Count == 3, "three panes are his");
        LeaveMenu();
    }

    private static bool IsUnderRoof(Vector3 eye)
    {
        const float Wide = 1, High = 40;
        return KrPositionManager.Instance.CheckAllStaticObjects(eye, Quaternion.Identity, new(Wide, High, Wide), Vector3.Zero, High, High,
            KrPositionManager.SweepTestParams.None);
    }
}

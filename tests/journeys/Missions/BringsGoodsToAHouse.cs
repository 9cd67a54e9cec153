using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>
/// Whoever has his loaded truck brought to a site on which a house grows sees it from outside: he stood in the shell, with columns and
/// balconies all over the picture. He is told what comes next there, and not to strap down what is to be taken off.
/// </summary>
public sealed class BringsGoodsToAHouse : MissionJourney
{
    private const string Hotel = "EVOIII_HighRise_50x50_01";

    private const int Plenty = 1_000_000;

    /// <summary>Metres from the middle of a place within which one is there.</summary>
    private const float Near = 100;

    /// <summary>The part of the mission in which glass is set.</summary>
    private const int Glazing = 1;

    protected override void Play()
    {
        const float Enough = 0.7f;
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
        Mission!.craneArea.SpawnCrane(BR_S81_TowerCrane);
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
        float seen = ShareSeen(truck);
        Check(seen > Enough, $"the truck is seen, not {seen:0%} of it");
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

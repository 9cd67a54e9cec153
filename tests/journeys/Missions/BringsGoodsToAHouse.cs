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
/// Who has his loaded truck brought to a site on which a house grows sees it from outside: he stood in the shell, with columns and
/// balconies all over the picture. He is told what comes next there, and not to strap down what is to be taken off.
/// </summary>
public sealed class BringsGoodsToAHouse : MissionJourney
{
    private const string Hotel = "EVOIII_HighRise_50x50_01", Timber = "EVOI_Residential_25x25_02", Brick = "EVOI_Residential_25x25_01";

    private const int Plenty = 1_000_000;

    /// <summary>Metres from the middle of a place within which one is there.</summary>
    private const float Near = 100;

    public override IEnumerable<string> Cases => [Hotel, Timber, Brick];

    private (int Part, string Cargo) Work => Case switch
    {
        Hotel => (1, Goods.GlassFront),
        Timber => (3, "Cargo_RoofTruss"),
        _ => (3, Goods.Rafters),
    };

    protected override void Play()
    {
        const float Enough = 0.7f;
        AwaitCompanies();
        BeginAfter(20, [], Case, () =>
        {
            GiveMachines(Ostrin_T66_FlatbedTruck);
            if (Case == Hotel) GiveMachines(BR_S81_TowerCrane);
            Company.AdjustPlayerMoney(Plenty);
            Company.PlayerUnlockedEVOStage = KrEVOStage.EVO3; // else the streets before the site are closed to it
        });
        for (int part = 0; part < Work.Part; part++)
        {
            AwaitWork(Case, part);
            SkipPart(() => IsAt(Case, part), $"part {part + 1}");
        }
        AwaitWork(Case, Work.Part);
        if (Case == Hotel) Mission!.craneArea.SpawnCrane(BR_S81_TowerCrane);
        SitIn(Ostrin_T66_FlatbedTruck);
        KrMachine truck = KrMachineManager.CurrentMachine!;
        if (Case == Hotel) BuyGlass(truck);
        KrCargoObject.CargoData cargo = KrCargoManager.Instance.GetCargoData(Work.Cargo)!;
        Check(truck.CargoArea!.LoadFromStorage(cargo), "the bed takes it");
        if (Case == Hotel) SwitchTo(KrMachineState.Function1); // he drives off with the legs out, and nothing strapped
        Pass(3);
        JumpTo(truck, Mission!.location!);
        Console.WriteLine($"{Case}, at once: {Words}");
        Pass(3);
        See(Case);
        Console.WriteLine($"{Case}: {Words}; {truck.GetPosition() - Mission!.Transform.Position}, {truck.MainTransform!.Forward}");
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

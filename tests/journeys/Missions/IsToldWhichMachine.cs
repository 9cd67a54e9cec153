using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>
/// Hint, dealer, list of machines and map speak of the same machine: far from a site, where a truck's crane is too weak for what stands
/// there, and on one that waits for its tower crane.
/// </summary>
public sealed class IsToldWhichMachine : MissionJourney
{
    private const string Van = "Van", Crane = "Crane", Gorge = "EVOI_Gatekeeper_50x50_01", Flats = "EVOIII_Residential_50x25_01";

    public override IEnumerable<string> Cases => [Van, Crane];

    protected override void Play()
    {
        AwaitCompanies();
        if (Case == Van) SetTheVanAside();
        else SetUpTheCrane();
    }

    private void SetTheVanAside()
    {
        BeginAfter(12, FirstFour, Gorge);
        SkipTo(Gorge, 1);
        SitIn(DROVIK_VS_D31_DumperCrane);
        Task<KrConditionDigging>()!.SkipCondition(null);
        Pass(1);
        AwaitWork(Gorge, 1);
        Check(Task<KrConditionDeliverObjects>(), "the van is free");
        LookAtTheDealers();

        Transform weak = KrMachineManager.CurrentMachine!.MainTransform!;
        Spawn(Ostrin_T66_FlatbedTruck, weak.Position + 6 * weak.Right);
        Until(static () => IsSentTo(Ostrin_T66_FlatbedTruck), "he is sent to the stronger crane");
        See("change");
        OpenMap();
        OpenMenuOnMap(static thing => thing is KrMissionMetaData, Gorge);
        See("map");
        string driven = KrTextManager.GetTranslation(DROVIK_VS_D31_DumperCrane);
        Check(Map.contextMenuMachineText.Content.Contains(driven), "the map says which machine jumps");
        Tap(KeyCode.Escape); // its menu
        CloseMap();
        LookAtTheList(Ostrin_T66_FlatbedTruck);
        SitIn(Ostrin_T66_FlatbedTruck);
        Until(static () => Says(Words, KrText.Hint_toCargo), "he is sent to the van");
        See("way");
    }

    private void SetUpTheCrane()
    {
        BeginAfter(20, FirstFour, Flats);
        SkipTo(Flats, 1);
        KrCraneArea pad = Mission!.craneArea;
        SitIn(Spawn(Dunmar_E34_Excavator, OnSite(0, -9) + System.Numerics.Vector3.UnitY / 10, Inwards).data.machineID);
        Spawn(BR_S10_TowerCrane, OnSite(0, -60)); // too low for this pad
        KrMachine.MachineID fitting = LookAtTheDealers();
        Check(pad.Takes(KrMachineManager.Instance.GetMachineData(fitting)), $"{fitting} fits on the pad");

        Spawn(fitting, OnSite(30, -60));
        KrMachineManager.Instance.UnloadMachine(fitting, MachineUnloadMode.Store, out _, KrMachine.UnloadTime.Instant);
        Until(static () => Says(Words, KrText.Hint_cranePad), "he is sent to the pad's menu");
        See("pad");
        SitIn(BR_S10_TowerCrane);
        Until(static () => IsSentTo(Dunmar_E34_Excavator), "nobody sets a crane up from another one's seat");
        See("other crane");
        LookAtTheList(Dunmar_E34_Excavator);
        SitIn(Dunmar_E34_Excavator);
        Tap(KeyCode.T);
        Pass(0.7f);
        See("menu");
        ChooseTopEntry();
        Until(KrUIWindowController.IsQuickSelectionActive, "the cranes are offered", 5);
        Pass(0.5f);
        See("cranes");
        Tap(KeyCode.Return);
        Until(() => pad.Occupied, "the crane stands on its pad", 10);
        Until(() => IsSentTo(fitting), "he is sent to its seat");
        See("seat");
    }

    private void SkipTo(string mission, int part)
    {
        for (int before = 0; before < part; before++)
        {
            AwaitWork(mission, before);
            SkipPart(() => IsAt(mission, before), $"part {before}");
        }
        AwaitWork(mission, part);
    }

    private static bool IsSentTo(KrMachine.MachineID id) =>
        Says(Words, KrText.Hint_changeTo) && Words.Contains(KrTextManager.GetTranslation(id));

    /// <summary>The hint names the machine on which the dealer's list opens.</summary>
    private KrMachine.MachineID LookAtTheDealers()
    {
        Until(static () => Says(Words, KrText.Hint_dealer), "he is sent to a dealer");
        string words = Words;
        See("dealer's hint");
        KrUIManager.ShowLocationMenu(KrLocationManager.Instance.FindKnown(KrLocationType.VehicleTrader)!);
        Arrive(KrUIScreen.ScreenType.VehicleTrader);
        Pass(2);
        See("dealer");
        KrMachine.MachineID first = Scenes.FindAll<KrUIMachineThumbnail>().Where(static shown => shown.Object.ActiveInHierarchy)
            .MinBy(static shown => Middle(shown.Button).X)!.Item!.machineID;
        Check(words.Contains(KrTextManager.GetTranslation(first)), $"the dealer begins with {first}, and the hint says \"{words}\"");
        Tap(KeyCode.Escape);
        Until(static () => KrAdministration.GameRunning && !KrUIManager.ActiveMenu, "the dealer is left", LoadingTime);
        return first;
    }

    private void LookAtTheList(KrMachine.MachineID marked)
    {
        Tap(KeyCode.N);
        Until(KrUIWindowController.IsQuickSelectionActive, "the machines are listed", 5);
        Pass(0.4f);
        See($"list {marked}");
        Check(KrMachineNeed.OwnForNow() is [var only] && only.machineID == marked, $"only {marked} is marked for the job");
        Tap(KeyCode.Escape);
        Pass(0.5f);
    }
}

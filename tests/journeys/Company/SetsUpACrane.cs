/*
 * Sets up a stored crane on a mission's pad by mouse and keys, then orders bricks that a
 * merchant's crew puts in place, which ends the mission. The preparations come first: the level,
 * the skill that allows deliveries to a site, and the crane in store, from where the pad's menu
 * offers it. Mission and pad are read from the current mission at each use, so they can be asked
 * for only while one is loaded. The order of bricks comes last, because the mission is over as
 * soon as they are delivered.
 */
using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>
/// A mission has a pad for a tower crane, on which the player sets up the company's. The merchant brings the bricks that the mission wants
/// straight to their places.
/// </summary>
public sealed class SetsUpACrane : CargoJourney
{
    private const KrMachine.MachineID Crane = KrMachine.MachineID.BR_S10_TowerCrane;
    /// <summary>
    /// Pieces of brick that the mission asks for. The merchant's page proposes this amount by
    /// itself, and the expected price is reckoned from it, so it must agree with the mission.
    /// </summary>
    private const int Wanted = 2;

    private static KrMission Mission => KrMissionManager.CurrentMission!;

    private static KrCraneArea Pad => Mission.craneArea;

    private static KrProfile Company => KrProfileManager.ActiveProfile;

    protected override void Play()
    {
        TakeTheSeat();
        ReachLevel(12);
        LearnDeliveries();
        DismissWindows();
        PutCraneAway();
        Check(KrMissionManager.StartMission("Test_Crane_01"), "the mission is accepted");
        Until(() => KrMissionManager.IsMissionActive && !KrAdministration.GameLoading, "the mission has begun", LoadingTime);
        // The pad is looked for twice: as a mesh of this name that can be seen, and by its own
        // state, since either could be there without the other.
        bool isMarked = Scenes.FindAll<MeshRenderer>().Any(static mesh => mesh.Mesh?.Name == "Crane pad");
        Check(Pad.CraneAreaInitialized && isMarked, "there is a pad, and it is marked on the ground");
        // Nine metres beside the middle of the pad, the machine is close by but does not stand
        // where the crane will.
        KrMachineManager.CurrentMachine!.SetObject(
            Pad.CenterPoint.position + new Vector3(-9, 0.1f, -1), Quaternion.Identity, SetObjectParams.Reset, ResetObjectType.ResetDrive);
        DismissWindows();
        Pass(4); // the notices go away
        Picture("1-pad");
        SetUp();
        OrderBricks();
    }

    private static void LearnDeliveries()
    {
        // The level is set directly, without spending points; the check makes sure that it is high
        // enough for deliveries.
        KrSkillSystem.SetBranchLevel(SkillBranchID.Transport, 3);
        Check(KrSkillSystem.SkillProperties.IsCargoSiteDeliveryEnabled, "cargo can be brought to missions");
    }

    /// <summary>The company owns the crane, but it is in store.</summary>
    private void PutCraneAway()
    {
        KrMachineManager fleet = KrMachineManager.Instance;
        // A company without this crane is given one first, so that there is something to put into
        // store.
        if (!fleet.GetMachine(Crane)) Spawn(Crane, On(0, 20), heading: 0);
        fleet.UnloadMachine(Crane, MachineUnloadMode.Store, out _, KrMachine.UnloadTime.Instant);
        Pass(0.5f);
        Check(fleet.GetMachineData(Crane).machineExistence == KrMachineExistence.Stored, "the crane is in store");
    }

    /// <summary>The pad is pressed with the mouse, and its only entry chosen.</summary>
    private void SetUp()
    {
        PointAtPlace(Pad.CenterPoint.position + new Vector3(0, 1, 0));
        Press(KeyCode.MouseLeft);
        Until(KrUIWindowController.IsContextMenuOpen, "the pad's menu is open", 4);
        Pass(0.3f);
        See("2-menu");
        // The button is still held down. The menu takes the entry under the pointer when the
        // button is released, and this one lies straight above the place of the press.
        PointAt(Mouse.Position + new Vector2(0, 108));
        Pass(0.3f);
        Release(KeyCode.MouseLeft);
        Until(KrUIWindowController.IsQuickSelectionActive, "the cranes are offered", 4);
        Pass(0.5f);
        See("3-cranes");
        Tap(KeyCode.Return);
        Until(() => Pad.Occupied, "the crane stands on its pad", 10);
        Pass(2);
        // The crane is fetched by its id, so its nearness to the pad also shows that the right one
        // was chosen.
        KrMachine crane = KrMachineManager.Instance.GetMachine(Crane)!;
        CheckNear(0, Apart(crane.GetPosition(), Pad.CenterPoint.position), 1.5f, "its way from the middle of the pad");
        Picture("4-crane");
    }

    /// <summary>The kind of cargo on the selected card.</summary>
    private static string Selected
    {
        get
        {
            // While the page is browsed, nothing may be selected, or something that is no card.
            // Neither throws here; the search in OrderBricks just goes on to the next card.
            SceneObject? selected = EventSystem.Current!.Selected;
            KrUICardCargo? card = selected ? selected.Get<KrUICardCargo>() : null;
            return card ? card.Item!.id : "";
        }
    }

    private void OrderBricks()
    {
        int money = Company.PlayerMoney;
        // Reckoned before the order and rounded, so that it can be compared exactly with what is
        // paid.
        int price = KrMoney.Round(KrEconomyManager.Instance.GetTotalCargoPrice(Goods.Bricks, Wanted));
        KrUIManager.ShowLocationMenu(TradesCargo.OpenMerchant());
        Arrive(ScreenType.BuildingMerchant);
        // The limit turns a merchant without bricks into a failed check instead of an endless
        // search.
        for (int i = 0; i < 100 && Selected != Goods.Bricks; i++) Tap(KeyCode.RightArrow);
        Check(Selected == Goods.Bricks, "the merchant has bricks");
        Tap(KeyCode.Return);
        Pass(0.3f);
        See("5-wanted"); // as many as the job wants
        // The line for delivery to the mission, which needs the skill learned at the start. It
        // only asks for consent; the money goes when that is given.
        ClickOn("Way 4");
        Pass(0.5f);
        See("6-ordered");
        Check(money == Company.PlayerMoney, "nothing is paid before the player agrees that the merchant's crew does the work");
        ClickAccept();
        Pass(0.8f);
        Check(money - Company.PlayerMoney == price, $"the bricks cost {price}, not {money - Company.PlayerMoney}");
        Tap(KeyCode.Escape);
        // Nobody carries anything here: the crew's delivery alone has to fill the places and end
        // the mission.
        Until(() => !KrMissionManager.IsMissionActive, "all bricks are in their places, and the mission is done", 20);
        Pass(1);
        See("7-done");
    }
}

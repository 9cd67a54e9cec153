using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

// Work with cargo, as missions ask for it.
public abstract partial class MissionJourney
{
    /// <summary>What can be done with cargo, as lines of its open card.</summary>
    protected const string OntoTheTruck = "Way 2", IntoTheYard = "Way 2", IntoTheWarehouse = "Way 1";

    /// <summary>Opens a room of the company's menu from the driver's seat.</summary>
    protected void EnterRoom(ScreenType room)
    {
        Until(static () => !KrUIWindowController.IsBlack, "the crew has done its part", 20);
        Pass(0.5f);
        if (KrUIManager.ActiveWindow) DismissWindows(1); // what waited until the hands were free
        Tap(KeyCode.Escape);
        Pass(1);
        if (OpenScreen == ScreenType.None && !KrUIManager.ActiveWindow) Tap(KeyCode.Escape); // the first one closed a notice
        Arrive(ScreenType.CompanySelection);
        ClickOn(room.ToString());
        Arrive(room);
        Pass(0.6f);
    }

    protected void LeaveMenu()
    {
        for (int i = 0; i < 6 && (KrUIManager.ActiveWindow || KrUIManager.ActiveMenu); i++)
        {
            Tap(KeyCode.Escape);
            Pass(0.8f);
        }
        Until(static () => KrAdministration.GameRunning, "the game goes on", 5);
    }

    /// <summary>
    /// Goes along the cards by keys, opens the one for a kind of cargo, and does with some pieces what a line of it offers.
    /// </summary>
    protected void Order(string cargo, int pieces, string way)
    {
        SelectCard<KrCargoObject.CargoData>(one => one.id == cargo, cargo);
        Pass(0.4f);
        Tap(KeyCode.Return);
        Pass(0.4f);
        var amount = (Stepper)Control("Amount");
        for (int i = 0; i < 100 && amount.Index + 1 != pieces; i++) Tap(amount.Index + 1 < pieces ? KeyCode.RightArrow : KeyCode.LeftArrow);
        ClickOn(way);
        Pass(0.8f);
    }

    /// <summary>Stands the truck on its legs and unfolds its crane.</summary>
    /// <param name="slope">Degrees by which its arm rises outwards.</param>
    protected TruckCraneDriver ReadyTheCrane(float slope = 0)
    {
        SwitchTo(KrMachineState.Function1);
        Pass(2);
        var crane = new TruckCraneDriver(KrMachineManager.CurrentMachine!, Step) { Slope = slope };
        crane.Unfold();
        return crane;
    }

    /// <summary>Ties the load down, folds the crane and drives again.</summary>
    protected void PackUpTheCrane()
    {
        KrMachine truck = KrMachineManager.CurrentMachine!;
        TieDown();
        ChooseByKeys(KrText.foldCrane);
        Pass(12);
        SwitchTo(KrMachineState.Drive);
        Until(() => !truck.StabilizersMoving, "the legs are up", 20);
    }

    protected void TieDown()
    {
        KrCargoAreaMobile? bed = KrMachineManager.CurrentMachine!.CargoArea;
        if (bed && bed.cargoObjects.Exists(static piece => piece) && !bed.CargosFixated) ChooseByKeys(KrText.toggleCargoFixation);
    }

    protected void Untie()
    {
        KrCargoAreaMobile? bed = KrMachineManager.CurrentMachine!.CargoArea;
        if (bed && bed.CargosFixated) ChooseByKeys(KrText.toggleCargoFixation);
    }

    /// <summary>Lifts what is wanted into its places, one piece after the other.</summary>
    /// <param name="clear">Metres over its place at which a piece travels, and over the ground round a pit.</param>
    protected void SetPieces(CraneDriver crane, float clear)
    {
        const int MostMisses = 2;
        const float Higher = 1.5f; // each time: something was in its way
        for (int i = 0, misses = 0; i < 12 && CountSlots() > 0; i++)
        {
            KrConditionDeliverObjectsTrigger slot = Slots.OrderByDescending(static slot => Uncovered(slot.CargoID).Any()).First();
            KrCargoObject piece = FindPiece(slot.CargoID);
            Vector3 place = slot.Transform.Position;
            int open = CountSlots();
            if (!crane.IsLoaded && piece.HasToppled) SetUpright(piece);
            Check(crane.IsLoaded || crane.TakeUp(piece), $"the hook takes {slot.CargoID}");
            float over = clear + misses * Higher;
            crane.SetDown(place, MathF.Max(over, over + Mission!.Transform.Position.Y - place.Y), slot.Transform.Euler.Y);
            Console.WriteLine($"{piece.cargoID} misses its place by {Vector3.Distance(piece.Transform.Position, place):0.00} m");
            for (double end = Clock.UnscaledNow + 6; CountSlots() >= open && Clock.UnscaledNow < end;) Step();
            if (CountSlots() >= open)
            {
                Check(misses++ < MostMisses, $"{slot.CargoID} is in its place");
                continue; // it slid off, and is taken up once more
            }
            Console.WriteLine($"{piece.cargoID} set, {Clock.UnscaledNow:0} s");
        }
    }

    /// <summary>A long press on a piece opens its menu, whose entry on top puts it upright.</summary>
    private void SetUpright(KrCargoObject piece)
    {
        PointAtPlace(piece.Transform.ToWorldPoint(piece.cargoTrigger!.Center));
        Press(KeyCode.MouseLeft);
        Until(KrUIWindowController.IsContextMenuOpen, $"the menu of {piece.cargoID} is open", 4);
        PointAt(Mouse.Position + new Vector2(0, 100));
        Pass(0.2f);
        See("set upright");
        Release(KeyCode.MouseLeft);
        Pass(3); // it drops to the ground
        Check(!piece.HasToppled, $"{piece.cargoID} stands upright");
    }

    protected static IEnumerable<KrConditionDeliverObjectsTrigger> Slots =>
        Mission && Mission.ActiveSubmission
            ? Mission.ActiveSubmission.ActiveConditions.OfType<KrConditionDeliverObjects>().SelectMany(static task => task.triggers) : [];

    private static int CountSlots() => Slots.Count();

    /// <summary>The nearest one of a kind that doesn't stand in its place yet.</summary>
    protected static KrCargoObject FindPiece(string cargo)
    {
        Vector3 player = KrMachineManager.CurrentMachine!.GetPosition();
        KrCargoManager.CargoRef? found = Uncovered(cargo).MinBy(piece => Vector3.Distance(piece.Position, player));
        Check(found is not null, $"{cargo} is within sight");
        return found!.obj!;
    }

    /// <summary>Those in sight on which nothing else stands.</summary>
    private static IEnumerable<KrCargoManager.CargoRef> Uncovered(string cargo) =>
        KrCargoManager.Instance.GetCargosById(cargo, excludeMissionObjects: false)
            .Where(static piece => piece.obj && piece.obj!.TriggerActive);
}

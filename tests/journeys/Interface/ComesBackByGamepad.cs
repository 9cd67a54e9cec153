/*
 * Play opens the map and visits two places from it, the home base and the dealer, each time
 * leaving by gamepad and checking where that leads. LeaveTheGarage ends by waiting for the map's
 * icons, because LeaveTheFilter sets out from them. Both enter a place through GoInto.
 */
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>Whoever goes back by gamepad arrives where he came from, at the machine that he had chosen.</summary>
public sealed class ComesBackByGamepad : PadMapJourney
{
    /// <summary>
    /// Read anew at each use. LeaveTheFilter keeps one result and compares later ones with it.
    /// </summary>
    private static KrMachine.MachineData OnStage =>
        ((KrUILocationScreenVehicleTrader)KrUIManager.Instance.menuLocation.GetScreen(ScreenType.VehicleTrader)).OnStage!;

    protected override void Play()
    {
        TakeTheSeatOfAnOldCompany();
        HeldPad = PlugInPad();
        OpenTheMap();
        LeaveTheGarage();
        LeaveTheFilter();
    }

    private void GoInto(KrLocationType place, ScreenType page)
    {
        GoTo(() => IconOf(place));
        Choose(KrText.enterLocation);
        Arrive(page);
    }

    /// <summary>The garage lies behind a page of the office, and the office behind the map.</summary>
    private void LeaveTheGarage()
    {
        GoInto(KrLocationType.Homebase, ScreenType.CompanySelection);
        Check(WalkTo(nameof(ScreenType.Motorpool)), "the stick leads to the fleet");
        PressPad(A);
        Arrive(ScreenType.Motorpool);
        Push(HeldPad, RightTrigger, 1);
        Pass(0.1f);
        Push(HeldPad, RightTrigger, 0);
        Until(static () => KrAdministration.VehicleHallActive, "the garage is open", LoadingTime);
        Pass(0.5f);
        Picture("1 garage");
        Check(EventSystem.Current!.Selected!.Get<Selectable>()!.IsInteractable, $"A does something: {Chosen}");
        // The pages in the order in which B must pass them, from the garage outwards. A last press
        // after the loop leaves the office for the map.
        foreach (ScreenType page in (ScreenType[])[ScreenType.Motorpool, ScreenType.CompanySelection])
        {
            PressPad(B);
            // The page alone isn't enough: a press during loading could be lost, so both must hold
            // before the next.
            Until(() => OpenScreen == page && !KrAdministration.GameLoading, $"B leads back to {page}", LoadingTime);
            Pass(0.5f);
        }
        PressPad(B);
        AwaitIcons();
    }

    /// <summary>The filter was opened once before, at another machine.</summary>
    private void LeaveTheFilter()
    {
        GoInto(KrLocationType.VehicleTrader, ScreenType.VehicleTrader);
        OpenAndLeaveTheFilter();
        // Moves on from the machine at which the filter was first opened. A dealer that went back
        // to that earlier one would fail the last check.
        for (int i = 0; i < 3; i++) PushStick(1, 0);
        KrMachine.MachineData wanted = OnStage;
        // Two presses lead to the dealer's question, which B then cancels without changing the
        // machine on the stage.
        PressPad(A);
        PressPad(A);
        Until(static () => KrUIManager.ActiveWindow, "the dealer asks", 3);
        Pass(0.5f);
        PressPad(B);
        Until(static () => !KrUIManager.ActiveWindow, "B cancels", 3);
        Check(OnStage == wanted, $"{wanted.machineID} is still on the stage, not {OnStage.machineID}");
        OpenAndLeaveTheFilter();
        Picture("2 dealer");
        Check(OnStage == wanted, $"{wanted.machineID} is on the stage again, not {OnStage.machineID}");
    }

    private void OpenAndLeaveTheFilter()
    {
        PressPad(X);
        Arrive(ScreenType.VehicleFilter);
        PressPad(B);
        Arrive(ScreenType.VehicleTrader);
        Pass(0.3f);
    }
}

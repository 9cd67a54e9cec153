/*
 * Plays the lessons in driving, parking and storing machines by keys, against the tasks the
 * running mission shows. Nearly every step waits with Until for the mission's current task before
 * it acts, so the calls have to keep the mission's order. The two first-drive lessons share
 * OpenAndClose for the views and ParkWithPedals for the end. For maintenance, LeaveHome drives to
 * the dealer's before the mission starts, and LookAfterMachines sets out from there.
 */
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Events;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

// Lessons for newcomers.
public sealed partial class TakesALesson
{
    private void FindYourFeet()
    {
        OpenAndClose(KrUIEventArgs.KrUIEventType.CameraSelection_Open, KeyCode.V);
        OpenAndClose(KrUIEventArgs.KrUIEventType.LocationSelection_Open, KeyCode.O);
        OpenAndClose(KrUIEventArgs.KrUIEventType.MissionObjective, KeyCode.J);
        Until(static () => Task<KrConditionContextMenu>(), "the lights are next", 10);
        See("3 lights");
        Tap(KeyCode.L);
        HearOut("4 pedals");
        Until(static () => Task<KrConditionMachineTrigger>(), "the first gate is there", 10);
        Pass(1);
        See("5 gate");
        Follow(new Vector2(10, -863), new(22, -862), new(34, -854), new(40, -838));
        HearOut("6 bays");
        Pass(1);
        Picture("7 bays"); // behind the list of keys hang their signs, which make it faint
        if (isInCareer) ParkWithPedals(); // with which the missions go on
        else ParkWithTheLever();
    }

    /// <summary>
    /// The route goes on from (40, -838), where FindYourFeet stops, and the truck counts as parked
    /// once the trigger task has gone.
    /// </summary>
    private void ParkWithTheLever()
    {
        Follow(new Vector2(40, -828), new(33, -818), new(32, -806));
        Until(static () => !Task<KrConditionMachineTrigger>(), "the truck is parked", 10);
        Check(KrGameSettings.AccelerationModel == KrGameSettings.KrAccelerationModel.Slider, "the lever stays");
    }

    private void ParkWithPedals()
    {
        // Ends at x 20, while the lever's route ends at x 32, so each way of driving has its own
        // bay.
        Follow(new Vector2(40, -828), new(26, -822), new(20, -806));
        Until(static () => !Task<KrConditionMachineTrigger>(), "the truck is parked", 10);
        Check(KrGameSettings.AccelerationModel == KrGameSettings.KrAccelerationModel.Buttons, "the pedals stay");
    }

    /// <summary>Drives off, opens what nobody has asked for, and takes the gates from the far end.</summary>
    private void FindYourFeetTheWrongWay()
    {
        // None of these keys is asked for yet; the lesson must still ask for the camera
        // afterwards, or the next OpenAndClose runs out of time.
        foreach (KeyCode other in new[] { KeyCode.L, KeyCode.M, KeyCode.Escape }) Tap(other);
        Hold(KeyCode.W, 2);
        OpenAndClose(KrUIEventArgs.KrUIEventType.CameraSelection_Open, KeyCode.V);
        OpenAndClose(KrUIEventArgs.KrUIEventType.LocationSelection_Open, KeyCode.O);
        OpenAndClose(KrUIEventArgs.KrUIEventType.MissionObjective, KeyCode.J);
        Until(static () => Task<KrConditionContextMenu>(), "the lights are next", 10);
        Follow(new Vector2(0, -864));
        Tap(KeyCode.L);
        HearOut("4 pedals");
        Follow(new Vector2(10, -863), new(24, -850), new(40, -838));
        See("5 second gate first");
        Follow(new Vector2(40, -828), new(33, -818), new(32, -806));
        Pass(2);
        Check(Task<KrConditionMachineTrigger>(), "the first gate still waits");
        // The way to the bay led over (24, -850) and left out (22, -862) and (34, -854); this
        // round takes those two in order and ends where ParkWithPedals starts.
        Follow(new Vector2(28, -818), new(22, -840), new(22, -862), new(34, -854), new(40, -838));
        HearOut("6 bays");
        ParkWithPedals();
    }

    /// <summary>Does what the screen asks for, and leaves the list again.</summary>
    private void OpenAndClose(KrUIEventArgs.KrUIEventType asked, KeyCode key)
    {
        // The var pattern matches null as well, so the bare task behind it is what rules out a
        // missing task before eventType is read.
        Until(() => Task<KrConditionUIEvent>() is var task && task && task.eventType == asked, $"{asked} is asked for", 10);
        Pass(1);
        See("2 " + asked);
        Tap(key);
        Pass(1);
        CloseAll();
        // Either no such task or one for another event will do: after V the lesson may already ask
        // for LocationSelection_Open.
        Until(() => !(Task<KrConditionUIEvent>() is var task && task && task.eventType == asked), $"{key} does it", 10);
    }

    private void CloseAll()
    {
        // Escape is pressed only while something is open, and at most four times, so a window that
        // stays cannot hold up the run for ever.
        for (int i = 0; i < 4 && (KrUIManager.ActiveWindow || KrUIManager.ActiveMenu || KrUIWindowController.IsAnyWindowOpen); i++)
        {
            Tap(KeyCode.Escape);
            Pass(0.8f);
        }
    }

    /// <summary>The lesson begins with the way home.</summary>
    private void LeaveHome()
    {
        ChangeTo(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane, "D31");
        // The condition never holds, so it cannot end the drive before the place is reached.
        Drive(static () => false, 200, Layout.Shared[Dealer].At(0, 8));
    }

    private void LookAfterMachines()
    {
        See("1 away");
        Drive(static () => !Task<KrConditionMachineTrigger>(), 400, Layout.Shared["HomebaseEVO1"].At(0, 12));
        Until(static () => Task<KrConditionContextMenu>(), "a machine can be stored", 20);
        Pass(4); // the place's name fades away
        See("2 yard");
        ChooseByKeys(KrText.storeMachine);
        Pass(1);
        if (KrUIManager.ActiveWindow) Tap(KeyCode.Return);
        Pass(1);
        Until(static () => !KrAdministration.GameLoading, "the way to another machine is loaded", LoadingTime);
        HearOut("3 stored");
        Until(static () => Task<KrConditionUIEvent>(), "the motor pool is next", 10);
        Pass(1);
        See("4 motor pool");
        Tap(KeyCode.N); // the key of the button that is shown
        Arrive(ScreenType.Motorpool);
        Pass(1);
        See("5 garage");
        ClickOn("hall_title");
        Pass(3);
        See("6 hall");
        Tap(KeyCode.Escape);
        Pass(2);
        LeaveMenu();
    }
}

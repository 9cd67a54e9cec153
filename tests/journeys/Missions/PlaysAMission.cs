/*
 * Plays one trial mission in the test yard from start to finish and checks the game's state after
 * each step. Play calls the steps in a fixed order, and each needs the state that the one before
 * leaves: a begun mission, then the player in the truck, then a gate as the present task. The
 * steps share no fields; they read the running mission and its one active task anew from the
 * game's managers, and only the starting money is handed on. The truck is set into the gates
 * rather than driven, so this tests the mission's course and not the driving.
 */
using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Journeys;

/// <summary>
/// A drive round the yard as a mission: accepted, followed to its gates, begun anew, left and taken up again in the middle, skipped, paid
/// and ended. Then the same once more, given up.
/// </summary>
public sealed class PlaysAMission : Journey
{
    private const string Trial = "Test_Yard_01";

    private static KrMission Mission => KrMissionManager.CurrentMission!;

    /// <summary>
    /// Looked up at each use, so it changes as the mission goes on. Single throws unless exactly
    /// one condition is active.
    /// </summary>
    private static KrMissionCondition Task => Mission.ActiveSubmission!.ActiveConditions.Single();

    protected override void Play()
    {
        TakeTheSeat();
        PictureSettings.Apply(PictureLevel.Medium);
        // Read before the first start, so that the later difference holds all that the mission has
        // paid.
        int money = KrProfileManager.ActiveProfile.PlayerMoney;
        Accept();
        TakeTheTruck();
        DriveToTheGate();
        See("2 gate");
        BeginAnew();
        TakeTheTruck();
        DriveToTheGate();
        LeaveAndComeBack();
        DriveToTheGate();
        EndWithASkip(money);
        GiveUp();
    }

    private void Accept()
    {
        Check(KrMissionManager.StartMission(Trial), "the mission is accepted");
        // Asked while the first start still holds: a repeated start has to be refused with false.
        Check(!KrMissionManager.StartMission(Trial), "there is no second one");
        Until(() => KrMissionManager.IsMissionActive && !KrAdministration.GameLoading, "the mission has begun");
        Pass(3);
        See("1 begins");
    }

    private void TakeTheTruck()
    {
        Check(Task is KrConditionCurrentMachine, "the player has to get in");
        SitIn(KrMachine.MachineID.Velk_A40_ArticulatedTruck);
        Until(() => Task is KrConditionMachineTrigger, "the first gate is next");
        Pass(1);
    }

    /// <summary>Puts the truck into the gate, as if it had been driven there.</summary>
    private void DriveToTheGate()
    {
        // Kept before the truck moves, because Task names the next condition once this one is
        // done.
        KrMissionCondition gate = Task;
        Vector3 place =
            KrLocationManager.Instance.customLocations.Values.Single(static location => location.type == KrLocationType.CheckPoint).center;
        Place(place);
        Until(() => gate.State != KrMissionConditionState.Active, "the gate is reached", 3);
        Pass(0.5f);
    }

    private static void Place(Vector3 position) => KrMachineManager.CurrentMachine!.SetObject(
        position + new Vector3(0, 0.1f, 0), Quaternion.Identity, SetObjectParams.None, ResetObjectType.SetPosition);

    private void BeginAnew()
    {
        float before = Mission.Progress;
        Place(Yard.Middle); // away from the gate
        // The new start has to ask for the truck again, which TakeTheTruck checks first, so the
        // player must sit in something else by then.
        KrMachineManager.Instance.SwitchMachineInstant(KrMachineManager.Instance.GetMachine(KrMachine.MachineID.Ostrin_Z80_Dozer)!);
        Mission.RestartCurrentSubmission();
        Until(() => !Mission.ActiveSubmission!.RestartSubmissionRunning, "the part has begun anew");
        // Progress above zero beforehand proves that the zero comes from the restart.
        Check(before > 0 && Mission.Progress == 0, $"nothing is done any more: {Mission.Progress:0.00}, after {before:0.00}");
        CheckPlaces(gates: 0, signs: 1); // the truck has one until the player sits in it
    }

    private void LeaveAndComeBack()
    {
        Until(() => Mission.ActiveSubmission!.ActiveConditions.Count == 1, "the second gate is next");
        float progress = Mission.Progress;
        // The restart replaces the mission's objects, so the task is compared by its UID.
        string task = Task.UID;
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        AwaitCompanies();
        Check(!KrMissionManager.CurrentMission, "no mission without a company");
        TakeTheSeat();
        Check(KrMissionManager.IsMissionActive && Task.UID == task, "the mission goes on with the same task");
        CheckNear(progress, Mission.Progress, 0.02f, "progress after coming back");
        CheckPlaces(gates: 1, signs: 1);
        See("3 goes on");
    }

    private void EndWithASkip(int money)
    {
        // Parts count from 0, so index 1 is the second. The gate reached just before was the last
        // task of the first.
        Until(() => Mission.CurrentSubmissionIndex == 1, "the second part has begun", 20);
        // Taken before the skip, so it holds the first part's pay alone: 1000 at the start and
        // 1500 now give 500.
        int paid = KrProfileManager.ActiveProfile.PlayerMoney - money;
        Check(paid > 0, "the first part has been paid");
        Mission.SkipCurrentSubmission();
        Until(() => !KrMissionManager.CurrentMission, "the mission has ended", 20);
        Pass(1);
        See("4 ended");
        Console.WriteLine($"paid {paid}, in all {KrProfileManager.ActiveProfile.PlayerMoney - money}");
        Check(KrProfileManager.ActiveProfile.HasFinishedMission(Trial), "the company remembers the mission");
        CheckPlaces(gates: 0, signs: 0);
        CloseWindow();
    }

    private void GiveUp()
    {
        // The mission is already finished once here, and must still be accepted again.
        Accept();
        Mission.AbortMission(isReturnToHomescreen: false, null);
        Until(() => !KrMissionManager.CurrentMission && !KrAdministration.GameLoading, "the mission is given up", 20);
        Pass(1);
        See("5 given up");
        CheckPlaces(gates: 0, signs: 0);
    }

    private void CloseWindow()
    {
        Tap(KeyCode.Escape);
        Pass(1);
        Check(!KrUIWindowController.IsAnyWindowOpen, "the window has gone");
    }

    /// <summary>Gates and signs that are in the world.</summary>
    private static void CheckPlaces(int gates, int signs)
    {
        // Counts custom locations of every type, so a leftover of another kind fails the check
        // too.
        int gatesFound = KrLocationManager.Instance.customLocations.Count;
        int signsFound = Scenes.FindAll<MeshRenderer>().Count(static mesh => mesh.Mesh?.Name == "Place mark");
        Check(gatesFound == gates && signsFound == signs, $"{gatesFound} gates and {signsFound} signs are there, not {gates} and {signs}");
    }
}

/*
 * Drives an activated machine's work per frame and per physics step. Once registered with the
 * machine manager, it gets the three On... callbacks, which do nothing while the game is paused
 * and otherwise lead to the overridable ...Machine methods. Those call the machine's parts; the
 * frame and physics steps then do the machine's own work, such as counting distance, advising the
 * driver and watching the stabilizers.
 */
using Kr.Persistence;
using Kr.Sound;

namespace Kr.MachineSystem;

// What an activated machine does in each frame and physics step.
public abstract partial class KrMachine
{
    private static readonly ShaderValue groundHeight = "groundHeight";

    private readonly KrPartCalls updates = new(nameof(KrMachineComponent.UpdateComponent), static part => part.UpdateComponent());
    private readonly KrPartCalls fixedUpdates = new(nameof(KrMachineComponent.FixedUpdateComponent),
        static part => part.FixedUpdateComponent());
    private readonly KrPartCalls lateUpdates = new(nameof(KrMachineComponent.LateUpdateComponent),
        static part => part.LateUpdateComponent());

    /// <summary>
    /// Moved on by CountDistance in each frame that isn't paused, even when the machine stands.
    /// </summary>
    private Vector3 lastPosition;

    /// <summary>Main position in the last frame.</summary>
    protected Vector3 currentPosition;

    /// <summary>Main position when the driven distance was last counted.</summary>
    public Vector3 GetPositionBuffered() => lastPosition;

    private void RegisterForDispatch()
    {
        RegisterForUpdate(KrMachineManager.Instance);
        RegisterForFixedUpdate(KrMachineManager.Instance);
        RegisterForLateUpdate(KrMachineManager.Instance);
    }

    /// <summary>
    /// Undoes all three registrations of RegisterForDispatch; keep the two in step.
    /// </summary>
    private void UnregisterFromDispatch()
    {
        UnregisterFromUpdate();
        UnregisterFromFixedUpdate();
        UnregisterFromLateUpdate();
    }

    public override void OnUpdate()
    {
        if (!KrAdministration.GamePaused) OnUpdateMachine();
    }

    public override void OnFixedUpdate()
    {
        if (!KrAdministration.GamePaused) OnFixedUpdateMachine();
    }

    public override void OnLateUpdate()
    {
        if (!KrAdministration.GamePaused) OnLateUpdateMachine();
    }

    protected virtual void OnUpdateMachine()
    {
        updates.Call();
        CountDistance();
        WayOut.TellWhatHelps();
        TellWhatHoldsArm();
        // Set after the parts and the advice, so they still read the position of the frame before.
        currentPosition = GetPosition();
        ShaderGlobals.Values.Set(groundHeight, currentPosition.Y);
        if (KrSoundManager.Instance) KrSoundManager.Instance.groundHeight = currentPosition.Y;
    }

    protected virtual void OnFixedUpdateMachine()
    {
        fixedUpdates.Call();
        // Cleared in each physics step after the parts have run, so a block doesn't outlast its
        // cause and has to be found anew.
        StabilizersBlocked = false;
        if (hasStabilizer) WatchStabilizers();
    }

    protected virtual void OnLateUpdateMachine() => lateUpdates.Call();

    /// <summary>A machine that reverses counts its way both as driven and as reversed.</summary>
    private void CountDistance()
    {
        Vector3 position = GetPosition();
        float speed = CurrentSpeed, distance = Vector3.Distance(position, lastPosition);
        // Stored before the early returns, so way made while creeping or out of Drive isn't added
        // to a later frame.
        lastPosition = position;
        // CurrentSpeed is 0 outside Drive, so a machine that is pushed or carried in another state
        // counts nothing.
        if (MathF.Abs(speed) <= 1) return;

        float fast = KrAchievementManager.MaxSpeedAchievement;
        // Credits the whole limit in one go rather than the excess, and stops once the achievement
        // is unlocked.
        if (MathF.Abs(speed) > fast && !KrAchievementManager.AchievementUnlocked(KrAchievements.MaxSpeed))
            KrAchievementManager.IncreaseAchievement(KrAchievements.MaxSpeed, fast);
        // One metre within a frame would be 180 km/h at 50 frames per second, so it is taken for a
        // jump.
        bool isTeleport = distance >= 1;
        if (stats is not null && !isTeleport) stats.coveredDistance += distance;
        // Borrowed machines keep their own statistics and can earn the speed achievement above,
        // but add nothing to the distance achievements.
        if (data.machineExistence is KrMachineExistence.Rented or KrMachineExistence.Temporary) return;

        bool hasTracks = driveType == KrMachineDriveType.Track;
        if (hasTracks) KrAchievementManager.IncreaseAchievement(KrAchievements.TrackDriveDistance, distance);
        KrAchievementManager.IncreaseAchievement(KrAchievements.OverallDistance, distance);
        // Slow speeds have left already, so only reversing faster than 1 km/h gets past here: -5
        // goes on, 5 returns.
        if (speed >= -1 || isTeleport) return;
        if (hasTracks) KrAchievementManager.IncreaseAchievement(KrAchievements.TrackDriveDistanceReverse, distance / 1000);
        KrAchievementManager.IncreaseAchievement(KrAchievements.OverallDistanceReverse, distance);
    }
}

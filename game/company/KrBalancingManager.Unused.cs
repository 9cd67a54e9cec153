/*
 * Exposes the unlock levels held in the manager's fields, and compares the active profile's player
 * level with the gatekeeper ones through HasReached, reading the fields anew each time.
 */
namespace Kr.Core;

// What the delivered game never uses.
public partial class KrBalancingManager
{
    [Unused] public int UnlockLevelExtensionWorkshop => unlockLevelExtensionWorkshop;

    [Unused] public int UnlockLevelExtensionGasstation => unlockLevelExtensionGasStation;

    [Unused] public int UnlockLevelGatekeeperEVO2 => unlockLevelGatekeeperEVO2;

    [Unused] public int UnlockLevelGatekeeperEVO3 => unlockLevelGatekeeperEVO3;

    [Unused] public int UnlockLevelGatekeeperEVO4 => unlockLevelGatekeeperEVO4;

    /// <summary>
    /// Instance is read before HasReached tests GameStarted, so the manager must exist even when
    /// the answer is false for want of a started game. With the initial value 5, level 4 gives
    /// false and level 5 true.
    /// </summary>
    [Unused] public static bool CanDoGatekeeperEvo2() => HasReached(Instance.unlockLevelGatekeeperEVO2);

    [Unused] public static bool CanDoGatekeeperEvo3() => HasReached(Instance.unlockLevelGatekeeperEVO3);

    [Unused] public static bool CanDoGatekeeperEvo4() => HasReached(Instance.unlockLevelGatekeeperEVO4);

    /// <summary>Driving a machine earns no experience, whatever level it needs.</summary>
    [Unused] public static float GetVehicleXPFactor(int unlockLevel) => 0;
}

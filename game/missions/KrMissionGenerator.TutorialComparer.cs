/*
 * Sorts tutorials by a tuple that is compared from left to right: stage, level, kind of machine,
 * price. The machine is the tutorial's own or else the selected one; with neither, the mission's
 * first stage and needed level take the place of the machine's unlock data.
 */
using Kr.MachineSystem;

namespace Kr.Mission;

public static partial class KrMissionGenerator
{
    /// <summary>In the order in which the player gets the machines that they explain.</summary>
    private sealed class TutorialComparer : IComparer<KrMissionMetaData>
    {
        /// <summary>
        /// The list must hold no null: KeyOf reads the mission at once and would throw.
        /// </summary>
        public int Compare(KrMissionMetaData? x, KrMissionMetaData? y) => KeyOf(x!).CompareTo(KeyOf(y!));

        private static (KrEVOStage Stage, int Level, int Kind, float Price) KeyOf(KrMissionMetaData mission)
        {
            KrMachine.MachineID machine = mission.tutorialMachine == KrMachine.MachineID.Undefined
                ? mission.selectedMachine
                : mission.tutorialMachine;
            if (machine == KrMachine.MachineID.Undefined)
                return (mission.evoStages.Count > 0 ? mission.evoStages[0] : KrEVOStage.None, mission.neededPlayerLevel, KindOf(null), 0);
            KrMachine.MachineData data = KrMachineManager.Instance.GetMachineData(machine);
            return (data.UnlockStage, data.UnlockLevel, KindOf(data.type), data.price);
        }

        /// <summary>
        /// At the same stage and level, a vehicle (0) comes before a trailer (1); no machine gives
        /// 3.
        /// </summary>
        private static int KindOf(KrMachineType? type) => type switch
        {
            KrMachineType.Vehicle => 0,
            KrMachineType.Trailer => 1,
            KrMachineType.Stationary => 2,
            _ => 3,
        };
    }
}

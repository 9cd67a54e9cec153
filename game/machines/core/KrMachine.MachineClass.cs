/*
 * Sorts machines into classes by explicit numbers, so reordering the entries changes no value.
 */
namespace Kr.MachineSystem;

public abstract partial class KrMachine
{
    public enum MachineClass
    {
        Transporter = 0,
        Crane = 1,
        Flatbed = 2,
        Excavator = 3,
        Tractor = 4,
        Dumper = 5,
        Roller = 6,
        Compactor = 7,
        ConcreteMixer = 8,
        ConcretePump = 9,
        AsphaltPaver = 10,
        ColdPlaner = 11,
        WheelLoader = 12,
        Dozer = 13,
        MotorGrader = 14,
        MachineTransporter = 15,
        Backhoe = 16,
        Forklift = 17,
        RotaryDrill = 18,
        /// <summary>
        /// LeaveLocation starts no return countdown for this class, even under PermanentRent.
        /// </summary>
        Civil = 19,
    }
}

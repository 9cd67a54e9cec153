namespace Kr.MachineSystem;

public partial class KrMachineManager
{
    public enum PositionType { WorldPositionRotation = 0, NextJumpPointToPosition = 1, Location = 2, Storage = 3 }

    /// <summary>A machine that is there at the start, and where.</summary>
    public struct InitialMachineData
    {
        public PositionType posType;
        public KrMachine.MachineID machineID;

        /// <summary>Where it stands, or near which point a free place is looked for.</summary>
        [Unused] public Vector3 pos;

        /// <summary>Euler angles in degrees.</summary>
        [Unused] public Vector3 rot;
        public string locationID;
    }
}

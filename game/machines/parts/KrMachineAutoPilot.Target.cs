namespace Kr.MachineSystem;

public partial class KrMachineAutoPilot
{
    /// <summary>Something that an autopilot can follow.</summary>
    public partial class Target(KrMachine targetMachine, Transform targetTransform, Transform alignTarget)
    {
        public readonly KrMachine targetMachine = targetMachine;
        public readonly Transform targetTransform = targetTransform;

        /// <summary>Tells in which direction the machine that follows should stand.</summary>
        public readonly Transform alignTarget = alignTarget;

        public Vector3 targetPosition, lastPosition;

        /// <summary>km/h.</summary>
        public float currentSpeed, targetSpeed;

        public Target(KrMachine machine) : this(machine, machine.MainTransform ?? machine.Transform, machine.MainTransform ?? machine.Transform) { }

        /// <summary>Begins as if the target had always stood where it stands.</summary>
        public void SetupValues()
        {
            currentSpeed = targetSpeed = 0;
            targetPosition = lastPosition = targetTransform.Position;
        }
    }
}

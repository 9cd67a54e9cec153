namespace Kr.MachineSystem;

public partial class KrMachineAutoPilot
{
    /// <summary>Something that an autopilot can follow.</summary>
    public partial class Target(KrMachine targetMachine, Transform targetTransform, Transform alignTarget)
    {
        private const float AheadOfLeader = 15, SpeedFollowing = 5;

        public readonly KrMachine targetMachine = targetMachine;
        public readonly Transform targetTransform = targetTransform;

        /// <summary>Tells in which direction the machine that follows should stand.</summary>
        public readonly Transform alignTarget = alignTarget;

        /// <summary>Metres at which the follower is near enough.</summary>
        public float distanceThreshold = 20;

        public Vector3 targetPosition, lastPosition;

        /// <summary>km/h; the first one is smoothed.</summary>
        public float currentSpeed, targetSpeed;

        public Target(KrMachine machine) : this(machine, machine.MainTransform ?? machine.Transform,
            machine.MainTransform ?? machine.Transform) { }

        public bool IsMoving => currentSpeed > 0.25f;

        /// <summary>Begins as if the target had always stood where it stands.</summary>
        public void SetupValues()
        {
            currentSpeed = targetSpeed = 0;
            targetPosition = lastPosition = targetTransform.Position;
        }

        /// <summary>Where the follower should drive to, asked once in each physics step.</summary>
        public Vector3 CalculateTargetPosition(Mode mode, float deltaTime)
        {
            if (deltaTime > 0) targetSpeed = Vector3.Distance(targetPosition, lastPosition) / deltaTime * 3.6f;
            currentSpeed = float.Lerp(currentSpeed, targetSpeed, SpeedFollowing * deltaTime);
            lastPosition = targetPosition;
            targetPosition = targetTransform.Position;
            return mode == Mode.Realign ? targetPosition + alignTarget.ToWorldVector(new(0, 0, AheadOfLeader)) : targetPosition;
        }

        /// <summary>Where a follower that is stuck is put.</summary>
        public KrPoint GetResetPoint() => new(targetTransform.Position, alignTarget.Rotation);
    }
}

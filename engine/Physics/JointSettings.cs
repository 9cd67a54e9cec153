namespace Kr.Engine;

/// <summary>What a joint wants of the solver, in metres and radians, all of it the body's own motion from the joint's zero.</summary>
internal sealed class JointSettings
{
    /// <summary>A range with what happens at its ends.</summary>
    public struct Stop
    {
        public float Low, High, Bounciness, ContactDistance;
        public LimitSpring Spring;
    }

    public const int LinearX = 0, LinearY = 1, LinearZ = 2, AngularX = 3, AngularY = 4, AngularZ = 5;

    public readonly JointMotion[] Motions = new JointMotion[6];

    /// <summary>High is the most distance between the anchors over all limited linear motions.</summary>
    public Stop Linear;

    public readonly Stop[] Angular = new Stop[3];

    /// <summary>Metres per second at which the game is changing the linear limit.</summary>
    public float LinearLimitSpeed;

    public JointDrive LinearDrive, AngularDrive;
    public float TargetPosition, TargetSpeed, TargetAngle, TargetAngularSpeed;

    /// <summary>A motor is at work, however slowly.</summary>
    public bool IsMoving =>
        TargetSpeed != 0 && LinearDrive.Damper > 0 || TargetAngularSpeed != 0 && AngularDrive.Damper > 0 || LinearLimitSpeed != 0;
}

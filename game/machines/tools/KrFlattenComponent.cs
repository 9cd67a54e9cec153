using Kr.Localization;
using Kr.Scene.Terrain;
using Kr.Sound;

namespace Kr.MachineSystem;

/// <summary>
/// The blade of a dozer or grader. While the machine goes forward it takes the ground down to its edge and pushes the earth ahead of it,
/// where it grows into a heap that runs off at the sides.
/// </summary>
public partial class KrFlattenComponent : KrMachineComponent, IKrMovementBlocker
{
    /// <summary>Metres from the edge up to <see cref="points"/>.</summary>
    public const float PointHeight = 0.06f;

    /// <summary>
    /// Places along the edge and a little above it, in the blade's own space. Its forward axis points where the machine goes.
    /// </summary>
    public Vector3[] points = [];

    /// <summary>Lifts and lowers the blade. Without one it is the part on the same object.</summary>
    public KrMovementComponent? movementComponent;

    /// <summary>Metres ahead over which earth is spread, and how thick it is laid there.</summary>
    public float range = 3, spreadAmount = 0.1f;

    /// <summary>
    /// How much further ahead earth is laid the faster the machine is: texels for each metre that it goes in a sixtieth of a second.
    /// </summary>
    public float speedToOffsetMultiplier = 40;

    /// <summary>Metres by which earth may stand higher ahead than at the blade. More than that stops the machine.</summary>
    public float maxHeight = 1.5f;

    /// <summary>Top speed in km/h while the blade works.</summary>
    public float maxWorkSpeed = 6;

    /// <summary>The blade smooths the ground and never cuts.</summary>
    [Unused] public bool onlyFlatten;

    /// <summary>Ground that can't be dug does not stop the blade: the machine has a bucket which decides that.</summary>
    public bool skipBreakOnUndiggable;

    public readonly KrComponentSoundDataHodler soundData = new();

    /// <summary>Metres above the ground from which on the player carries the blade.</summary>
    private const float Raised = 0.12f;

    private bool isEnabled = true;

    /// <summary>Until it has looked: a blade that was saved in the ground stays there.</summary>
    private bool onSite = true;

    /// <summary>Whether the blade works. A bucket on the same machine switches it on while it is tipped.</summary>
    public bool IsEnabled
    {
        get => isEnabled;
        set
        {
            isEnabled = value;
            soundData.soundVelocity = 0;
            if (!value) LimitSpeed(false);
        }
    }

    /// <summary>The player carries it. Over a dip, a blade that is down hangs in the air, too.</summary>
    public bool IsRaised
    {
        get
        {
            Vector3 edge = Transform.ToWorldPoint(points[points.Length / 2]);
            return !IsDown && edge.Y - KrTerrainManager.GetTerrainHeightAtPosition(edge) > Raised;
        }
    }

    public bool CanMove => onSite;

    /// <summary>The edge lies on the ground of a site or cuts it. What the rams do on a bumpy way doesn't count.</summary>
    public bool IsDown => onSite && isEnabled && Height < Raised;

    public string TellMeWhy => onSite ? "" : KrText.MovementBlocker_NotOnSite.Translate();

    /// <summary>Cubic metres that the blade has cut and not laid yet.</summary>
    public double Carried
    {
        get
        {
            double height = 0;
            foreach (float difference in differences) height += difference;
            return height * Texel * Texel;
        }
    }

    public override void InitComponent()
    {
        if (!movementComponent) movementComponent = Get<KrMovementComponent>();
        if (!movementComponent) Log.Error("no Movement Component", Object);
        steps = (int)(range / Texel);
        differences = new float[points.Length];
        smoothen = new bool[points.Length];
        BeginAnew();
    }

    public override void ResetComponent(ResetObjectType setType) => BeginAnew();

    /// <summary>Where the blade is now is where the player left it.</summary>
    private void BeginAnew()
    {
        isNew = false;
        leftAt = null;
        lastPosition = Transform.Position;
        lastMovementState = movementComponent ? movementComponent.state : 0;
        if (movementComponent) chosenLift = movementComponent.state;
        if (tiltComponent) chosenTilt = tiltComponent.state;
    }

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        isNew = true;
        if ((machineState & newState) != 0) return;
        ReleaseBrake();
        LimitSpeed(false);
    }

    public override void FixedUpdateComponent() => soundData.ProcessAudio();
}

using Kr.Sound;
using Kr.UI;

namespace Kr.MachineSystem;

// What a template may set. The settings of legs stand with them, in KrMovementComponent.Outrigger.cs.
public partial class KrMovementComponent
{
    public KrMovementType movementType;

    /// <summary>Range of the part in degrees or metres; both 0 means that it has no limits.</summary>
    public float lowLimit, highLimit;

    /// <summary>The state in which the part stands after a reset.</summary>
    public bool setInitialState;
    public float initialState;

    /// <summary>The state in which the machine can be carried.</summary>
    public bool setTransportationState;
    public float transportationState;

    /// <summary>Share of its range that the part may be away from its initial state for the machine to drive.</summary>
    public float retractionStateThreshold = 0.05f;

    /// <summary>The machine may drive whatever the part does.</summary>
    public bool ignoreRetractionState;

    /// <summary>What is heard of the part.</summary>
    public readonly KrComponentSoundDataHodler soundData = new();

    // Speed

    /// <summary>Top speed of the part, in radians or metres per second.</summary>
    public float maxSpeed = 3;

    /// <summary>Another limit for an outrigger that stands on the ground.</summary>
    [Unused] public bool useMaxSpeedOnGround;
    public float maxSpeedOnGround = 3;

    /// <summary>Radians or metres per second that the part gains in a second, and loses when it brakes.</summary>
    public float speedIncrease = 1, speedDecrease = 3;

    /// <summary>Share of the range ahead of each limit over which the part slows down.</summary>
    public float limitLerpRange = 0.3f;

    /// <summary>Share of its speed that the part has lost at the limit.</summary>
    public float limitSlowdownPercent = 1;

    public bool useGlobalLimits;

    /// <summary>Bounds on the part's angle in the world, in degrees. The one called "min" is the upper one.</summary>
    [Unused] public float minGlobalLimit, maxGlobalLimit;
    public bool blockInputOnGlobalLimit, positiveInputPushesToGlobalMaxLimit = true;

    // Levers

    /// <summary>Names of the input axis in the player's control layouts. A part without one in either of them never moves.</summary>
    public string inputAxis_krDefault = NoAxis, inputAxis_SaeEuro = NoAxis;

    /// <summary>The layout reads its axis reversed.</summary>
    public bool swapSAEAxisInputDirection, swapDefaultAxisForISO;

    /// <summary>Every layout reads its axis reversed.</summary>
    public bool flipInput;

    /// <summary>A gamepad moves it with other buttons than the axis tells, see <see cref="KrRearLever"/>.</summary>
    public bool isOnRearLever;

    public KrUIVirtualInput.IconType iconType;

    /// <summary>The part speeds up when its input is held long.</summary>
    public bool checkLongInput, speedUpOnLongInput = true;

    /// <summary>Seconds for which an input must be held until the part speeds up.</summary>
    public float speedUpTime = 4;

    /// <summary>By how much its settings for speed are multiplied then.</summary>
    public float longInputLerpRangeMultiplyer = 0.2f, longInputMaxSpeedMultiplyer = 2, longInputSpeedIncreaseMultiplyer = 4;

    /// <summary>The part moves by input only where its blocker allows it.</summary>
    public bool onUnloadLocationInputOnly;

    /// <summary>Must be an <see cref="IKrMovementBlocker"/>.</summary>
    public Component? movementBlocker;

    // Moving by itself

    /// <summary>Where extending leads to: the high limit, the low one or <see cref="autoInputTargetState"/>.</summary>
    public AutoInputDirection autoInputExtendDirection;

    /// <summary>Where retracting leads to: the high limit, the low one or the initial state.</summary>
    public AutoInputDirection autoInputRetractDirection = AutoInputDirection.Negative;

    public float autoInputTargetState = NoTarget;

    /// <summary>An outrigger that moves by itself does not brake its vehicle.</summary>
    [Unused] public bool ignoreRulesOnAutoMoving;

    // The joint and its strength

    public ConfigurableJoint? joint;
    public Body? componentRigidbody;

    /// <summary>Rounds of the solver in a step of physics.</summary>
    public int solverIterations = 30;

    /// <summary>The part's weight acts at this point, and the part starts turning easily.</summary>
    public bool useCustomCoM = true;
    [Unused] public Vector3 customCoM;

    /// <summary>Axes of the joint that is made when a connector attaches the part.</summary>
    public Vector3 axis = Vector3.UnitX, secondaryAxis = Vector3.UnitY;

    /// <summary>
    /// How hard the joint keeps to the speed it is asked for: kilonewtons for each metre per second that is missing, and the most that it
    /// has. For a part that turns, kilonewton metres for each radian per second.
    /// </summary>
    public float velocityDamper = 9999, velocityMaximumForce = 99;

    /// <summary>How stiffly the joint holds the part where it stopped: kilonewtons per metre, or kilonewton metres per radian.</summary>
    public float defaultPositionSpringValue = 1_000_000_000;

    /// <summary>Measures the range as the angle between its two ends, which is never more than 180 degrees.</summary>
    [Unused] public bool useOldAngleCalculation;

    /// <summary>Puts a turning part back to its joint after each step.</summary>
    [Unused] public bool usePositionFix;

    // Parts that hang on each other

    /// <summary>The part extends only while its parent's state is at least this.</summary>
    public float parentStateDelay;

    /// <summary>
    /// The part retracts only while its child's state is at most this. Follows from the child unless it is the template's own.
    /// </summary>
    [Unused] public bool useCustomChildStateDelay;
    public float childStateDelay = 1;

    /// <summary>The part extends only while its child's state is at least this.</summary>
    [Unused] public float childStateExtendDelay;

    /// <summary>Bound on this part's state at each state of its parent, for a part that turns.</summary>
    public Curve? parentStateRestriction;

    /// <summary>The bound is the lowest state allowed, otherwise the highest.</summary>
    public bool parentStateRestricsToAbove = true;

    /// <summary>Parts that keep pace with this one: it waits while one of them lags behind.</summary>
    public List<KrMovementComponent> syncedComponents = [];

    /// <summary>On the first part of a chain: each part weighs so many times less than the one before it.</summary>
    [Unused] public bool setChildMasses;
    public float childMassesFactor = 3;

    /// <summary>
    /// In which directions the part turns more slowly so that the tip of a long chain sweeps no faster than the top speed in metres.
    /// </summary>
    public SlowDownChainBasedDirection slowDownChainBased = SlowDownChainBasedDirection.Off;

    /// <summary>Metres; shorter chains are left alone.</summary>
    public float customSlowDownMinLength = 1;

    /// <summary>Stands for the chain's tip, in place of its outermost part.</summary>
    [Unused] public bool useCustomSlowDownPositionTransform;

    // What it touches

    /// <summary>Nothing that the part touches bars its way.</summary>
    public bool ignoreBlocking;

    /// <summary>Degrees by which the direction of a touch is turned before it is judged.</summary>
    [Unused] public bool useCustomBlockingRotation;
    [Unused] public Vector3 customBlockingRotation;

    /// <summary>The part, or what it carries, reaches behind its joint: what touches it may lie there.</summary>
    public bool reachesBehind;

    /// <summary>The parts above judge a touch in the direction in which this one felt it.</summary>
    public bool ignoreCollisionRotation;

    /// <summary>Draws what the part touches, for whoever looks for a fault.</summary>
    public bool showCollisions = true;

    // What the player sees of it

    public bool hasHighlightMesh;
    public MeshRenderer? highlightMesh;

    /// <summary>
    /// The template places the arrows itself: in the space of the highlight mesh, in degrees, and by their size in metres.
    /// </summary>
    public bool hasDirectionIndicatorPosition;
    public Vector3 positiveDirectionIndicatorPosition, negativeDirectionIndicatorPosition;
    public Vector3 positiveDirectionIndicatorRotation, negativeDirectionIndicatorRotation;
    public float positiveDirectionIndicatorScale = 1, negativeDirectionIndicatorScale = 1;
}

using Kr.Debugging;
using Kr.Localization;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Kr.MachineSystem;

// The work of one frame, and how it holds the machine back.
public partial class KrFlattenComponent
{
    private const float Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION;

    /// <summary>Metres in a frame and share of the way of a part below which nothing counts as moved.</summary>
    private const float Moved = 0.001f;

    /// <summary>Per second: how fast the machine feels a growing heap.</summary>
    private const float LoadFollows = 1.5f;

    /// <summary>Seconds after which a blade that rests looks again at its heap: that may still settle.</summary>
    private const float LooksAgain = 0.25f;

    /// <summary>Share of the blade's points that must stand before a wall to stop the machine.</summary>
    private const float StoppingShare = 0.3f;

    /// <summary>How far a bulldozer rises with each metre before it stops: more is no way, but its own heap.</summary>
    private const float SteepestWay = 0.45f;

    /// <summary>Tells the player why the machine stops dead while its blade is down.</summary>
    private readonly Refusals refusals = new();

    private Vector3 lastPosition;

    /// <summary>How much earth was found before the blade, and when.</summary>
    private float heaped;
    private double lastLook;

    /// <summary>The machine has only just begun to work: a saved game may have moved the blade meanwhile.</summary>
    private bool isNew;
    private float lastMovementState;
    private bool slowDownActivated, triggeredWorkSpeedSlowDown;

    /// <summary>What happened in this frame.</summary>
    private bool hasCut, hasSmoothed, hitUndiggable;
    private int pointsAtWall;

    /// <summary>Where the blade points, level.</summary>
    private Vector3 ahead;

    /// <summary>How full the blade is, from 0 to 1.</summary>
    public float Load { get; private set; }

    /// <summary>Cubic metres before a full blade: the heap falls off ahead, over the length on which earth is spread.</summary>
    public float MostLoad => Vector3.Distance(points[0], points[^1]) * range * maxHeight / 2;

    public override void UpdateComponent()
    {
        ReleaseBrake();
        if (isNew) BeginAnew();
        if (shapings != KrTerrain.Shapings) ForgetCarried();
        Vector3 place = Transform.Position, way = place - lastPosition;
        float state = movementComponent ? movementComponent.state : 0, moved = MathF.Abs(state - lastMovementState);
        lastPosition = place;
        lastMovementState = state;
        if (KrDebugDraw.IsShown && showPoints) DrawPoints();
        if (!isEnabled) return;

        bool wasOnSite = onSite;
        onSite = KrTerrainManager.GetStaticTerrainAtWorldPosition(place, out _);
        ComeBackDown(wasOnSite);
        // The edge of a tipped bucket may point straight down.
        Transform facing = MathF.Abs(Transform.Forward.Y) > 0.5f && movementComponent ? movementComponent.Transform : Transform;
        ahead = Vector3.Normalize(facing.Forward with { Y = 0 });
        float forward = Vector3.Dot(machine.MainTransform!.Forward, way);
        hasCut = false;
        hasSmoothed = false;
        hitUndiggable = false;
        pointsAtWall = 0;
        if (deepest is not null) deepestPlane = new(deepest);
        if (!onlyFlatten && forward >= -Moved && (forward > Moved || moved > Moved))
        {
            Cut(way.Length());
            LeaveSides();
        }
        bool isHeld = machine.machineController && machine.machineController.IsHeld;
        FeelLoad(isBackingUp: forward < -Moved, isResting: isHeld && moved < Moved);
        if (MathF.Abs(forward) > Moved) Smooth();
        if (forward < -Moved || !hasCut && movementComponent && movementComponent.IsPushed) LeaveHeap();
        HoldLevel(forward);
        StandOnEdge();
        soundData.soundVelocity = hasCut || hasSmoothed ? way.Length() : 0;
        HoldBack(forward > Moved);
        ShowGoal();
    }

    private void FeelLoad(bool isBackingUp, bool isResting)
    {
        if (isBackingUp)
        {
            Load = 0;
            return;
        }
        if (!isResting || Clock.Now > lastLook + LooksAgain)
        {
            heaped = FindLoad();
            lastLook = Clock.Now;
        }
        Load = float.Lerp(Load, heaped, MathF.Min(1, Clock.Delta * LoadFollows));
    }

    private void HoldBack(bool isPushing)
    {
        bool isRefused = hitUndiggable && !skipBreakOnUndiggable, isAtWall = pointsAtWall > points.Length * StoppingShare;
        isAtWall |= holdsLevel && onSite && machine.MainTransform!.Forward.Y > SteepestWay;
        if ((isRefused || isAtWall) && !machine.IsInReverse)
        {
            machine.ForceBrake = true;
            if (isPushing) refusals.Tell(isRefused ? KrText.hud_RaiseBlade : KrText.hud_TooHighForBlade);
        }
        if (IsDown && Load > 0.01f && isPushing) Brake(Load); // one that only passes over earth, as out of a hole, isn't held
        LimitSpeed(hasCut || hasSmoothed);
    }

    private void Brake(float share)
    {
        if (!machine.machineController) return;
        machine.SlowDown(true);
        machine.SetCustomCounterForce(machine.machineController.CounterForceBrakeFactor * share);
        slowDownActivated = true;
    }

    private void ReleaseBrake()
    {
        if (slowDownActivated) machine.SlowDown(false);
        slowDownActivated = false;
    }

    /// <summary>A ripper that is raised meanwhile lifts the limit for both.</summary>
    private void LimitSpeed(bool isWorking)
    {
        bool hasLimit = triggeredWorkSpeedSlowDown && machine.SpeedLimit != 0;
        if (isWorking ? hasLimit : !triggeredWorkSpeedSlowDown) return;
        machine.SpeedLimit = isWorking ? maxWorkSpeed : 0;
        triggeredWorkSpeedSlowDown = isWorking;
    }
}

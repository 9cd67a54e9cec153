using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.Sound;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>
/// The auger of a drilling rig. It takes earth out of a deep hole, keeps it between its flights, and throws it off beside the hole.
/// While it is in the ground, nothing may move it sideways.
/// </summary>
public partial class KrDrillingComponent : KrMachineComponent
{
    public enum RotationState { Off = 0, ClockWise = 1, CounterClockWise = 2 }

    /// <summary>Metres from the ground within which the auger turns, and within which it is lowered slowly.</summary>
    private const float TurnsWithin = 2, SlowWithin = 0.8f;

    /// <summary>Metres by which the tip may be away from the bottom of the hole before the pipe has to wait for it.</summary>
    private const float AtBottom = 0.4f;

    private const float FarFromGround = 99;

    /// <summary>The lesson has its own words for a full auger.</summary>
    private const string Lesson = "Tutorial_75x50_RotaryDrill_01";

    /// <summary>Marks the earth that is taken, for the makers of the game.</summary>
    [Unused] public bool debugDraw;

    public RotationState rotationState;

    /// <summary>Degrees per second.</summary>
    public float rotationSpeed = 1;

    /// <summary>The share of its speed that the drive keeps from one frame to the next while it works in the ground.</summary>
    public float slowDownOnHit = 0.2f;

    /// <summary>They move the auger, and the drive on which it hangs, up and down; state 1 is lowest.</summary>
    public KrMovementComponent? movementCompDrillingAuger, movementCompDrillingRotary;

    /// <summary>Turns with the auger.</summary>
    public Transform? KellyDrillingRotaryCylinder;

    public KrDrillingPipeConnecterComponent? drillingPipeConnecter;

    /// <summary>The auger's tip, in its own space.</summary>
    public Vector3 terrainCheckPosition;

    /// <summary>Edge of the hole in texels.</summary>
    public int augerSize = 3;

    /// <summary>How deep it bites in each frame.</summary>
    public float augerStrength = 5;

    /// <summary>Metres from the axis within which earth is taken.</summary>
    public float distance = 1;

    public KrUnloadComponent? unloadComponent;

    /// <summary>Where the HUD shows how full the auger is.</summary>
    public Transform? fillStateIndicatorPosition;

    /// <summary>Shown in red when the machine can't drive because the auger is in the ground.</summary>
    public MeshRenderer? highlightMesh;

    public readonly KrComponentSoundDataHodler soundData = new();

    private bool isInTerrain, isSlowedDown, isBlocked, unloadingMsgShown;

    /// <summary>The auger is in the ground.</summary>
    public bool IsInTerrain
    {
        get => isInTerrain;
        protected set
        {
            if (isInTerrain == value) return;
            soundData.DispatchSoundEvent(value ? SoundEvent.On : SoundEvent.Off);
            isInTerrain = value;
        }
    }

    public Vector3 WorldTerrainCheckPosition => Transform.ToWorldPoint(terrainCheckPosition);

    public override void InitComponent()
    {
        if (!unloadComponent)
        {
            Log.Error("No UnloadComponent set for KrDrillingComponent: " + machine.data.machineID, Object);
            return;
        }
        if ((unloadComponent.machineState & machineState) == 0)
            Log.Warning("unload component has different machine state than digging component. This might be a problem", Object);
        unloadComponent.SetFillStateProvider(this);
    }

    public override void UpdateComponent()
    {
        BlockLowering(movementCompDrillingRotary, false);
        Vector3 tip = WorldTerrainCheckPosition;
        bool hasGround = KrTerrainManager.GetAnyTerrainAtWorldPosition(tip);
        float ground = hasGround ? KrTerrainManager.GetSmoothedHeightAtWorldPosition(tip) : 0;
        float gap = hasGround ? MathF.Abs(ground - tip.Y) : FarFromGround;
        Spin(gap);
        if (hasGround) Work(tip, ground, gap);
        else
        {
            isSlowedDown = false;
            IsInTerrain = false;
        }
        ThrowOff();
        if (drillingPipeConnecter) drillingPipeConnecter.BlockComponentsFlag = isInTerrain;
    }

    private void Spin(float gap)
    {
        bool spins = isInTerrain || gap <= TurnsWithin && !MaxFillStateReached;
        rotationState = spins ? RotationState.ClockWise : RotationState.Off;
        float spin = spins ? -rotationSpeed : 0;
        soundData.soundVelocityChange = float.Lerp(soundData.soundVelocityChange, MathF.Abs(spin), MathF.Min(1, Clock.Delta));
        float angle = spin * Clock.Delta;
        if (!isUnloading) Transform.Rotate(new(0, 0, angle));
        KellyDrillingRotaryCylinder?.Rotate(new(0, 0, angle));
    }

    private void Work(Vector3 tip, float ground, float gap)
    {
        if (gap >= SlowWithin) isSlowedDown = false;
        else if (!isSlowedDown) SlowDown();
        if (MaxFillStateReached)
        {
            BlockComponentsDown(true);
            TellFull();
        }
        else
        {
            // What the parts touch may bar them, too: that must stay.
            if (isBlocked) BlockComponentsDown(false);
            if (tip.Y <= ground)
            {
                if (isSlowedDown) isSlowedDown = false; // so that the next frame slows it down again
                else SlowDown();
                SetTerrainHeight(tip, augerSize, augerStrength);
            }
            if (gap > AtBottom && IsPipeOnFirmGround(tip, ground)) BlockDrillingRotaryDown(true);
        }
        CheckInTerrain(tip, augerSize);
    }

    private void SlowDown()
    {
        isSlowedDown = true;
        SlowDownComponents(true);
    }

    /// <summary>The pipe has come down to the auger, and below it nothing has been taken out yet.</summary>
    private bool IsPipeOnFirmGround(Vector3 tip, float ground)
    {
        if (!drillingPipeConnecter || drillingPipeConnecter.ConnectedCargo is not { } pipe || !pipe || !pipe.cargoTrigger) return false;
        float end = drillingPipeConnecter.ConnectionPointTriggerWorld.Y - pipe.cargoTrigger.Size.Z;
        return end <= tip.Y && ground > end;
    }

    private void TellFull()
    {
        if (unloadingMsgShown) return;
        unloadingMsgShown = true;
        KrMission? mission = KrMissionManager.CurrentMission;
        if (!mission || mission.metaData.missionID != Lesson)
            KrUIWindowController.ShowMessageWindow(KrText.rotaryDrillingUnload);
    }

    public void SlowDownComponents(bool value)
    {
        float share = value ? slowDownOnHit : 1;
        if (movementCompDrillingAuger) movementCompDrillingAuger.SlowDown(share);
        if (movementCompDrillingRotary) movementCompDrillingRotary.SlowDown(share);
    }

    public void BlockComponentsDown(bool value)
    {
        isBlocked = value;
        BlockDrillingAugerDown(value);
        if (movementCompDrillingRotary) movementCompDrillingRotary.blockPositiveInput = value;
    }

    public void BlockDrillingRotaryDown(bool value)
    {
        if (movementCompDrillingRotary) movementCompDrillingRotary.blockPositiveInput = value;
        BlockLowering(movementCompDrillingRotary, value);
    }

    public void BlockDrillingAugerDown(bool value)
    {
        if (movementCompDrillingAuger) movementCompDrillingAuger.blockPositiveInput = value;
    }

    /// <summary>Shows on the control whether it can lower the part now.</summary>
    private static void BlockLowering(KrMovementComponent? part, bool value)
    {
        if (part && KrUIHUDController.Instance is { } hud) hud.BlockAxisNegative(part.inputAxis, value);
    }

    public override void FixedUpdateComponent()
    {
        soundData.soundVelocity = isInTerrain && !MaxFillStateReached ? 1 : 0;
        soundData.ProcessAudio();
        base.FixedUpdateComponent();
    }

    public override void ResetComponent(ResetObjectType setType)
    {
        isSlowedDown = false;
        SlowDownComponents(false);
        BlockComponentsDown(false);
        StopUnloading();
        IsInTerrain = false;
    }
}

using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// Moving by itself to a state.
public partial class KrMovementComponent
{
    public enum AutoInputDirection { Positive = 0, Negative = 1, TargetState = 2 }

    /// <summary>The values are stored in saved games.</summary>
    public enum AutoInputMovement { Extend = 0, Retract = 1, None = 99 }

    private const float NoTarget = -1;

    /// <summary>How near to a state counts as there, and how far parts that keep pace may be apart.</summary>
    private const float SyncDiffState = 0.01f;

    public AutoInputMovement lastAutoMovement = AutoInputMovement.None;

    /// <summary>Called once when the state asked for is reached.</summary>
    public Action? moveToStateCallback;

    protected bool autoPositiveInput, autoNegativeInput;

    private float moveToState = NoTarget;

    public bool IsAutoMoving => autoPositiveInput || autoNegativeInput;

    public bool IsAutoMovingExtended => lastAutoMovement == AutoInputMovement.Extend;

    /// <summary>Starts moving to a state. The callback runs on arrival; another call drops it.</summary>
    public void MoveToState(float state, Action? callback = null)
    {
        if (state is not (>= 0 and <= 1))
        {
            Log.Error($"Unknown state: {state}. Please define a right state!", Object);
            return;
        }
        if (state == this.state)
        {
            EndAutoMove();
            moveToStateCallback = null;
            callback?.Invoke();
            return;
        }
        moveToState = state;
        moveToStateCallback = callback;
        float missing = WayTo(state);
        // A part that is only just leaving that state turns back: otherwise it would go on to where it was sent before.
        if (!IsAutoMoving && MathF.Abs(missing) <= SyncDiffState) return;
        autoPositiveInput = missing > 0;
        autoNegativeInput = missing < 0;
    }

    /// <summary>What turns all round takes the shorter way: the other one leads a truck's crane through its cab.</summary>
    private float WayTo(float target)
    {
        float missing = target - state;
        return hasLimits ? missing : missing - MathF.Round(missing);
    }

    internal void EndAutoMove()
    {
        autoPositiveInput = autoNegativeInput = false;
        moveToState = NoTarget;
    }

    /// <summary>
    /// Extends the part if it was retracted last, otherwise retracts it; the parts above do the same, each by its own last movement.
    /// </summary>
    public virtual void ToggleAutoInput(Action? callback = null, bool ignoreParents = false)
    {
        bool isOut = lastAutoMovement == AutoInputMovement.Extend
            || lastAutoMovement == AutoInputMovement.None && IsStabilized;
        lastAutoMovement = isOut ? AutoInputMovement.Retract : AutoInputMovement.Extend;
        AutoInputDirection direction = isOut ? autoInputRetractDirection : autoInputExtendDirection;
        MoveToState(direction switch
        {
            AutoInputDirection.Negative => 0,
            AutoInputDirection.Positive => 1,
            _ => isOut ? initialState : autoInputTargetState,
        }, callback);
        if (parent && !ignoreParents) parent.ToggleAutoInput();
    }

    /// <summary>Does nothing but call back if the part has moved that way last.</summary>
    public void ToggleAutoInput(AutoInputMovement newDirection, Action? callback = null, bool ignoreParents = false)
    {
        if (newDirection != lastAutoMovement) ToggleAutoInput(callback, ignoreParents);
        else callback?.Invoke();
    }

    /// <summary>Moves the part and all above it towards state 1 until it is switched off.</summary>
    [Unused]
    public void SetPositiveInput(bool enable)
    {
        for (KrMovementComponent? part = this; part; part = part.parent)
        {
            part.autoPositiveInput = enable;
            if (enable) part.autoNegativeInput = false;
        }
    }

    /// <summary>Moves the part and all above it towards state 0 until it is switched off.</summary>
    [Unused]
    public void SetNegativeInput(bool enable)
    {
        for (KrMovementComponent? part = this; part; part = part.parent)
        {
            part.autoNegativeInput = enable;
            if (enable) part.autoPositiveInput = false;
        }
    }

    /// <summary>Takes speed off the part once; it speeds up again from there.</summary>
    public void SlowDown(float percent)
    {
        if (HasJoint) TargetSpeed *= percent;
    }

    private void CheckArrival()
    {
        if (moveToState == NoTarget) return;
        if (MathF.Abs(WayTo(moveToState)) < SyncDiffState)
        {
            EndAutoMove();
            Outrigger?.CheckFinalPosition();
            Action? callback = moveToStateCallback;
            moveToStateCallback = null;
            callback?.Invoke();
        }
        else if (Turns && Outrigger is { IsDue: true } leg)
        {
            EndAutoMove();
            leg.CheckFinalPosition();
        }
    }

    /// <summary>Where the part may not work it goes back to its rest pose.</summary>
    private void CheckAutoRetract()
    {
        if (IsNear(retractionState)) return;
        KrUIWindowController.ShowMessageWindow(KrText.autoRetractingComponents, 2, -20, true);
        MoveToState(retractionState);
        lastAutoMovement = AutoInputMovement.Retract;
    }
}

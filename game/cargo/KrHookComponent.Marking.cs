/*
 * Keeps the one piece marked for lifting and turns the load that hangs. KrHookTrigger and
 * OnRestore mark a piece through SetTriggeredCargo; RemovedTriggeredCargo undoes it, and both keep
 * the piece's own state, the tint and the input mode in step with triggeredCargo. While a load
 * hangs, ReadRotation stores the player's input in rotateHookValue per frame, and TurnCargo
 * applies it in the physics step.
 */
using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// The piece that the hook would take next, and turning the one that hangs.
public partial class KrHookComponent
{
    private const float PlayersTorque = 2;

    private float rotateHookValue;

    /// <summary>A piece is marked, which the hook would take now.</summary>
    public bool HasMarked => triggeredCargo;

    /// <summary>Chooses a piece. False when the hook has one already, or cannot lift this one.</summary>
    public bool SetTriggeredCargo(KrCargoObject targetCargo)
    {
        // Rank is tested first, so the message appears even when the hook is occupied.
        // KrHookTrigger.MarkNext checks the rank beforehand, as it may retry on every update.
        if (!SuitsRank(targetCargo))
        {
            KrUIWindowController.ShowMessageWindow(KrText.wrongCargoRank, 2);
            return false;
        }
        if (HasConnectedCargo || triggeredCargo || targetCargo.IsClaimed()) return false;
        triggeredCargo = targetCargo;
        targetCargo.IsTriggered = true;
        targetCargo.triggeredLoadingComponent = this;
        KrHookMark.Tint(isTriggered: true);
        UpdateInputMode();
        return true;
    }

    public bool RemovedTriggeredCargo(KrCargoObject targetCargo)
    {
        // A neighbour that leaves the trigger must not clear the mark of another piece.
        if (!triggeredCargo || triggeredCargo.CargoUID != targetCargo.CargoUID) return false;
        triggeredCargo.IsTriggered = false;
        triggeredCargo.LeaveTriggerOf(this);
        triggeredCargo = null;
        UpdateInputMode();
        KrHookMark.Tint(isTriggered: false);
        return true;
    }

    private void ReadRotation()
    {
        float input = ReadRotationAxis();
        if (input != 0) rotateHookValue = input;
        else if (rotateHookValue != 0)
        {
            // Fades by a share of what is left: at rate 1 and a frame of 0.02 s, 0.5 becomes 0.49.
            // The cap of 1 keeps a long frame from swinging past zero.
            rotateHookValue = float.Lerp(rotateHookValue, 0, MathF.Min(1, Clock.Delta * rotateHookSlowDownLerp));
            if (MathF.Abs(rotateHookValue) < float.Epsilon) rotateHookValue = 0;
        }
    }

    private static float ReadRotationAxis()
    {
        if (!KrAdministration.IsConsole) return KrInputManager.WorldInput.GetAxis(KrInputManager.InputData.AXIS_DPAD_HORIZONTAL);
        bool isTurning = KrInputManager.WorldInput.GetButton(KrInputManager.InputData.BUTTON_B);
        return isTurning ? KrInputManager.WorldInput.GetAxis(KrInputManager.InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL) : 0;
    }

    private void TurnCargo()
    {
        if (ConnectedCargo is not { } hanging || !hanging || hanging.Body is not { } body) return;
        float torque = rotateHookValue * rotatableHookStrength * PlayersTorque * Clock.Step * hanging.DragFactor;
        body.AddTorque(-Vector3.UnitY * torque, ForceMode.Acceleration);
    }
}

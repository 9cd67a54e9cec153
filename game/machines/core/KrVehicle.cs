using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>A machine that drives by itself.</summary>
public sealed class KrVehicle : KrMachine
{
    /// <summary>The template's own values for how the main body resists turning, in place of those found from its colliders.</summary>
    [Unused] public bool usePrecalculatedRigidbodyValues;
    [Unused] public Vector3 preCalcInertiaTensor;
    public Quaternion preCalcInertiaTensorRotation = Quaternion.Identity;
    [Unused] public bool useCustomInertiaTensorRotation;

    /// <summary>Rotation of the inertia tensor, as Euler angles in degrees.</summary>
    [Unused] public Vector3 customInertiaTensorRotation;

    /// <summary>Its outriggers move by themselves.</summary>
    private bool isHeldByLegs;

    public override KrMachineType MachineType => KrMachineType.Vehicle;

    public override KrMachineState DefaultState => KrMachineState.Drive;

    protected override void SetupMachine()
    {
        base.SetupMachine();
        if (!machineController || !machineController.cachedRigidbody) return;
        Body body = machineController.cachedRigidbody;
        if (usePrecalculatedRigidbodyValues)
        {
            body.InertiaTensor = preCalcInertiaTensor;
            body.InertiaTensorRotation = preCalcInertiaTensorRotation;
        }
        else if (useCustomInertiaTensorRotation) body.InertiaTensorRotation = Turn.Euler(customInertiaTensorRotation);
    }

    protected override void SetupReferences() => SetupReferencesFromController();

    /// <summary>Stands still while its outriggers move by themselves.</summary>
    protected override void OnUpdateMachine()
    {
        base.OnUpdateMachine();
        bool wereMoving = isHeldByLegs;
        isHeldByLegs = hasStabilizer && !isStabilized
            && stabilizerComponents.Exists(static leg => leg.StabilizerChainIsAutoMoving && !leg.ignoreRulesOnAutoMoving);
        if (isHeldByLegs) ForceBrake = true;
        else if (wereMoving && !isStabilized && !StabilizersComeOut && this == KrMachineManager.CurrentMachine)
            KrUIWindowController.ShowMessageWindow(KrText.legsAreIn, 1);
    }

    public override bool CanExitMachine()
    {
        if (!IsDriving) return base.CanExitMachine();
        ErrorMessageMachineSwitch = KrText.Error_ExitMachine_TooFast.Translate();
        return false;
    }

    public override bool CanSwitchMode(KrMachineState targetState)
    {
        if (!IsDriving) return base.CanSwitchMode(targetState);
        ErrorMessageFunctionSwitch = "Too fast, to switch the machine state";
        return false;
    }
}

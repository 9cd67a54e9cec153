/*
 * Refuses the change to Drive, or leaving the machine, while the bucket's movement part reports no
 * collision; each refusal first stores its translated reason for the caller to read.
 */
using Kr.Localization;

namespace Kr.MachineSystem;

// A shovel in the air keeps its driver.
public partial class KrDiggingComponent : IKrPreventFunctionSwitch, IKrPreventMachineSwitch
{
    /// <summary>
    /// Set on refusal and not cleared on success, so it is meaningful only right after
    /// CanSwitchMode gave false.
    /// </summary>
    public string ErrorMessageFunctionSwitch { get; private set; } = "";

    public string ErrorMessageMachineSwitch { get; private set; } = "";

    public bool HasHighlightMesh => false;

    public MeshRenderer? HighlightMesh => null;

    public bool CanSwitchMode(KrMachineState targetState)
    {
        if (targetState != KrMachineState.Drive || !checkGroundForFunctionSwitch || !HangsFree) return true;
        ErrorMessageFunctionSwitch = KrText.shovelRetract.Translate();
        return false;
    }

    public bool CanEnterMachine() => true;

    public bool CanExitMachine()
    {
        if (!checkMachineExit || machine.currentMachineState != checkMachineExitState || !HangsFree) return true;
        ErrorMessageMachineSwitch = KrText.shovelGround.Translate(Name);
        return false;
    }

    public bool CanSwitchToMachine(KrMachine targetMachine) => CanExitMachine() && targetMachine.CanEnterMachine();

    /// <summary>
    /// Without a movement part this is false, so nothing is refused.
    /// </summary>
    private bool HangsFree => movementComponent && !movementComponent.IsColliding;
}

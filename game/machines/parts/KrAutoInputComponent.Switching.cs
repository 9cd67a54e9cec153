using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// While its parts keep the machine from driving, it tells that the menu retracts them.
public sealed partial class KrAutoInputComponent : IKrPreventFunctionSwitch
{
    public string ErrorMessageFunctionSwitch => KrUIText.ReplaceIconTag($"{ContextMenuText.Translate()} {{KEY.Menu}}");

    public bool HasHighlightMesh => false;

    public MeshRenderer? HighlightMesh => null;

    public bool CanSwitchMode(KrMachineState targetState) =>
        movementComponents.TrueForAll(part => part.CanSwitchMode(targetState))
            && lastComponents.TrueForAll(part => part.CanSwitchMode(targetState));
}

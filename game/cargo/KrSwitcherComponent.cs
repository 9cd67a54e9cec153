using Kr.Localization;

namespace Kr.MachineSystem;

/// <summary>Turns a truck's body from one for loose material into one for cargo.</summary>
public partial class KrSwitcherComponent : KrMachineComponent
{
    public KrText contextMenuText = KrText.toggleBedCover;

    public bool IsAnimating { get; private set; }

    public bool IsCargoState { get; private set; }

    public void SwitchComponents(bool instant) => IsCargoState = !IsCargoState;
}

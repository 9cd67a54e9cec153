using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// The action button pours, too, wherever the outlet is over a form.
public partial class KrConcretePouringComponent : IKrAnswersAction
{
    private bool showsAction;

    /// <summary>On a crane's hook the button lets go of the bucket, and below a chute of the plant it fills the drum.</summary>
    public bool HasUseForAction => IsStateActive && machine.IsActive && !machine.hasConnectedHookCargo && !machine.IsOnTransportArea
        && !KrGravelPlantUnloader.ActiveUnloader && (IsPouring || IsOverConcrete);

    public void ShowAction() => ShowAction(HasUseForAction);

    private void AnswerAction()
    {
        bool isUsable = HasUseForAction;
        if (isUsable != showsAction) ShowAction(isUsable);
        if (isUsable && KrInputManager.ActionWentUp) TogglePouring();
    }

    /// <summary>Says beside the place's menu which key pours.</summary>
    private void ShowAction(bool isShown)
    {
        showsAction = isShown;
        if (!machine.IsActive) return;
        if (isShown)
            KrUIHUDController.AddHelpItem(KrUIHUDHelpController.HelpType.PourConcrete, KrText.toggleConcretePouring,
                KrMenuControllerButtons.A);
        else KrUIHUDController.RemoveHelpItem(KrUIHUDHelpController.HelpType.PourConcrete);
    }

    private void TakeActionBack()
    {
        if (showsAction && !IsStateActive) KrUIHUDController.RemoveHelpItem(KrUIHUDHelpController.HelpType.PourConcrete);
        showsAction &= IsStateActive;
    }
}

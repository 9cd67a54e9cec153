using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// The action button pours, too, wherever the outlet is over a form.
public partial class KrConcretePouringComponent : IKrAnswersAction
{
    /// <summary>Seconds from which the button is held, and not just tapped: then the flow ends when it is let go.</summary>
    private const float HeldFor = 0.8f;

    private bool showsAction, saysStop;

    /// <summary>When the button that is still pressed began to pour.</summary>
    private double? poursSince;

    /// <summary>On a crane's hook the button lets go of the bucket, and below a chute of the plant it fills the drum.</summary>
    public bool HasUseForAction => IsStateActive && machine.IsActive && !machine.hasConnectedHookCargo && !machine.IsOnTransportArea
        && !KrGravelPlantUnloader.ActiveUnloader && (IsPouring || IsOverConcrete);

    public void ShowAction() => ShowAction(HasUseForAction);

    private void AnswerAction()
    {
        bool isUsable = HasUseForAction;
        if (isUsable != showsAction || isUsable && IsPouring != saysStop) ShowAction(isUsable);
        if (poursSince is { } start) EndPress(start);
        else if (isUsable && !IsPouring && KrInputManager.ActionWentDown)
        {
            TogglePouring();
            if (IsPouring) poursSince = Clock.Now;
        }
        else if (isUsable && IsPouring && KrInputManager.ActionWentUp) TogglePouring();
    }

    /// <summary>One tap pours until the next; who holds the button pours as long as he does.</summary>
    private void EndPress(double start)
    {
        if (KrInputManager.WorldInput.GetButton(KrInputManager.InputData.BUTTON_A)) return;
        poursSince = null;
        if (IsPouring && Clock.Now - start > HeldFor) TogglePouring();
    }

    /// <summary>Says beside the place's menu which key pours, and that the same one ends it.</summary>
    private void ShowAction(bool isShown)
    {
        showsAction = isShown;
        saysStop = IsPouring;
        if (!machine.IsActive) return;
        if (isShown)
            KrUIHUDController.AddHelpItem(KrUIHUDHelpController.HelpType.PourConcrete,
                IsPouring ? KrText.hud_StopPouring : KrText.toggleConcretePouring, KrMenuControllerButtons.A);
        else KrUIHUDController.RemoveHelpItem(KrUIHUDHelpController.HelpType.PourConcrete);
    }

    private void TakeActionBack()
    {
        if (showsAction && !IsStateActive) KrUIHUDController.RemoveHelpItem(KrUIHUDHelpController.HelpType.PourConcrete);
        showsAction &= IsStateActive;
    }
}

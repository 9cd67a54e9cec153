using System.Collections;
using Kr.Localization;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.MachineSystem;

/// <summary>Offers in the machine's menu to extend and retract some of its parts.</summary>
public sealed class KrAutoInputComponent : KrMachineComponent, IKrContextMenuPart, IKrPreventFunctionSwitch
{
    private const KrSprite SPRITE = KrSprite.x50_Inputs_RotateUp;

    public List<KrMovementComponent> movementComponents = [];

    /// <summary>
    /// Parts that wait until the others have arrived, one after the other. The last is the boom: it doesn't come down before it is short.
    /// </summary>
    public List<KrMovementComponent> lastComponents = [];

    /// <summary>Pulled up meanwhile.</summary>
    public KrHookMovementComponent? hook;

    /// <summary>Moves only the listed parts, not those that carry them.</summary>
    public bool ignoreParents;

    public KrText contextMenuText = KrText.toggleBedCover;

    /// <summary>On the ring of the menu.</summary>
    public int contextMenuPlace = 3;

    public KrText ContextMenuText => contextMenuText;

    public KrSprite Sprite => SPRITE;

    private Routine? rest;

    /// <summary>The parts still move by themselves, or some of them wait for others.</summary>
    public bool IsAtWork => AreFirstMoving || rest is { IsRunning: true };

    private bool AreFirstMoving => movementComponents.Exists(static part => part.IsAutoMoving) || hook && hook.IsReelingIn;

    public void ToggleAutoInput()
    {
        Move(movementComponents);
        if (hook) hook.ReelIn();
        rest?.Stop();
        rest = StartRoutine(MoveTheRest());
    }

    private IEnumerator MoveTheRest()
    {
        KrMovementComponent? boom = lastComponents is [.., var last] ? last : null;
        while (AreFirstMoving)
        {
            if (boom) LiftOff(boom);
            yield return null;
        }
        foreach (KrMovementComponent part in lastComponents)
        {
            part.ToggleAutoInput(null, ignoreParents);
            while (part.IsAutoMoving)
            {
                if (boom && part != boom) LiftOff(boom);
                yield return null;
            }
        }
        if (CanSwitchMode(KrMachineState.Drive)) machine.DriveAsWished();
    }

    /// <summary>A boom that leans on a wall or a fence could neither slide in nor turn.</summary>
    private static void LiftOff(KrMovementComponent boom)
    {
        const float Higher = 0.1f;
        if (boom.IsColliding && !boom.IsAutoMoving) boom.MoveToState(MathF.Min(boom.state + Higher, 1));
    }

    private void Move(List<KrMovementComponent> parts)
    {
        foreach (KrMovementComponent part in parts) part.ToggleAutoInput(null, ignoreParents);
    }

    // The automatic movement in the machine's menu.

    public int ContextMenuRank => 4;

    public void OfferToDriver(KrMachineContextMenu menu) =>
        menu.OfferWhereFree(menu.Entry(contextMenuPlace, Sprite, ContextMenuText, NextMovement, ContextMenuItemAutoInput));

    private Function NextMovement()
    {
        if (movementComponents.Count == 0) return Function.None;
        return movementComponents[0].IsAutoMovingExtended ? Function.Machine_DisableAutoInput : Function.Machine_EnableAutoInput;
    }

    /// <summary>A load on the hook would be drawn through the machine.</summary>
    public void ContextMenuItemAutoInput()
    {
        if (machine.hasConnectedHookCargo) KrUIWindowController.ShowMessageWindow(KrText.cantExitDisconnectCargo, 2);
        else ToggleAutoInput();
    }

    // While its parts keep the machine from driving, it tells that the menu retracts them.

    public string ErrorMessageFunctionSwitch => KrUIText.ReplaceIconTag($"{ContextMenuText.Translate()} {{KEY.Menu}}");

    public bool HasHighlightMesh => false;

    public MeshRenderer? HighlightMesh => null;

    public bool CanSwitchMode(KrMachineState targetState) =>
        movementComponents.TrueForAll(part => part.CanSwitchMode(targetState))
            && lastComponents.TrueForAll(part => part.CanSwitchMode(targetState));
}

/*
 * Lets one selected element forward three gamepad buttons to other elements as clicks. OnSelect
 * subscribes to the gamepad, and OnDeselect and OnDisable unsubscribe through Ignore. The handlers
 * all end in Press, which decides whether the target is clicked.
 */
using ButtonState = Kr.KrInputManager.ButtonState;

namespace Kr.UI;

/// <summary>While it is selected, A, B and X of the gamepad press up to three other elements.</summary>
public sealed class KrUIControllerButtonElementWrapper : Selectable
{
    /// <summary>The moment of a button's press that counts.</summary>
    public ButtonState listenState = ButtonState.Up;

    public Selectable? confirm, back, filter;

    /// <summary>Raised each time the element is selected.</summary>
    public event Action? SelectionListener;

    private static KrInputManager Pad => KrInputManager.Instance;

    public override void OnSelect(UiEvent e)
    {
        base.OnSelect(e);
        // A second selection without a deselection between would otherwise subscribe twice and
        // click twice for one press.
        Ignore();
        if (Pad)
        {
            // Only targets present at this moment are listened for; one assigned later counts from
            // the next selection.
            if (confirm) Pad.OnButtonA += OnControllerConfirmButton;
            if (back) Pad.OnButtonB += OnControllerBackButton;
            if (filter) Pad.OnButtonX += OnControllerFilterButton;
        }
        SelectionListener?.Invoke();
    }

    public override void OnDeselect(UiEvent e)
    {
        base.OnDeselect(e);
        Ignore();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Ignore();
    }

    /// <summary>
    /// Removing a handler that was not added does nothing, so no record of the subscriptions is
    /// needed.
    /// </summary>
    private void Ignore()
    {
        if (!Pad) return;
        Pad.OnButtonA -= OnControllerConfirmButton;
        Pad.OnButtonB -= OnControllerBackButton;
        Pad.OnButtonX -= OnControllerFilterButton;
    }

    public void OnControllerConfirmButton(ButtonState e) => Press(confirm, e);

    public void OnControllerBackButton(ButtonState e) => Press(back, e);

    public void OnControllerFilterButton(ButtonState e) => Press(filter, e);

    private void Press(Selectable? target, ButtonState state)
    {
        // Other states of the same press are passed over, so one press gives one click.
        if (state != listenState || !target || !target.IsActiveAndEnabled || !target.IsInteractable) return;
        Dispatch.Click(target.Object, new PointerEvent());
    }
}

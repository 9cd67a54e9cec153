using System.Collections;

namespace Kr.Engine;

/// <summary>A control that is pressed.</summary>
public class Button : Selectable, IPointerClickHook, ISubmitHook
{
    /// <summary>The whole set of listeners can be parked and put back.</summary>
    public Signal Clicked { get; set; } = new();

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (e.Button == PointerButton.Left) Press();
    }

    public virtual void OnSubmit(UiEvent e)
    {
        e.Use();
        if (!IsActiveAndEnabled || !IsInteractable) return;
        ChangeState(SelectableState.Pressed, false);
        Press();
        if (IsActiveAndEnabled) StartRoutine(LetGo());
    }

    private void Press()
    {
        if (IsActiveAndEnabled && IsInteractable) Clicked.Invoke();
    }

    /// <summary>Shows a press by key for a moment: on its own it is too short to be seen.</summary>
    private IEnumerator LetGo()
    {
        yield return Wait.RealSeconds(0.1f);
        Refresh(force: true);
    }
}

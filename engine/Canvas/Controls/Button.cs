using System.Collections;

namespace Kr.Engine;

/// <summary>Something to press.</summary>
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

    /// <summary>A key press is too short to be seen on its own.</summary>
    private IEnumerator LetGo()
    {
        yield return Wait.RealSeconds(0.1f);
        Refresh(force: true);
    }
}

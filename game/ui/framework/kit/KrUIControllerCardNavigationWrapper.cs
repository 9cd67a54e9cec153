namespace Kr.UI;

/// <summary>Passes on to the card of its object that it is selected and pressed.</summary>
public sealed class KrUIControllerCardNavigationWrapper : Selectable, ISubmitHook
{
    private IControllerNavigationDelegate? card;

    public IControllerNavigationDelegate? Card => card ??= Object.Get<IControllerNavigationDelegate>();

    public override void OnSelect(UiEvent e)
    {
        base.OnSelect(e);
        Card?.ReceiveSelect(e);
    }

    public override void OnDeselect(UiEvent e)
    {
        base.OnDeselect(e);
        Card?.ReveiveDeselect(e);
    }

    public void OnSubmit(UiEvent e) => Card?.ReveiveSubmit(e);
}

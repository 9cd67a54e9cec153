namespace Kr.UI;

/// <summary>Passes on to the card of its object that it is selected and pressed.</summary>
[Unused]
public sealed class KrUIControllerCardNavigationWrapper : Selectable, ISubmitHook
{
    private IControllerNavigationDelegate? card;

    public IControllerNavigationDelegate? Card => card.IsAlive() ? card : card = Object.Get<IControllerNavigationDelegate>();

    public override void OnSelect(UiEvent e)
    {
        base.OnSelect(e);
        if (Card.IsAlive()) Card.ReceiveSelect(e);
    }

    public override void OnDeselect(UiEvent e)
    {
        base.OnDeselect(e);
        if (Card.IsAlive()) Card.ReveiveDeselect(e);
    }

    public void OnSubmit(UiEvent e)
    {
        if (Card.IsAlive()) Card.ReveiveSubmit(e);
    }
}

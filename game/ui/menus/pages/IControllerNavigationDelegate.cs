namespace Kr.UI;

/// <summary>A card that is selected and pressed through another control.</summary>
public interface IControllerNavigationDelegate
{
    void ReceiveSelect(UiEvent eventData);

    void ReveiveDeselect(UiEvent eventData);

    void ReveiveSubmit(UiEvent eventData);
}

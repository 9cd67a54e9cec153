namespace Kr.UI;

/// <summary>
/// Joins a card with the one button that acts for all of it: keys and gamepad select the whole card, and its button becomes the main one
/// of the page.
/// </summary>
internal static class CardAction
{
    public static void Join(KrUIButton card, KrUIButton button)
    {
        button.Navigation = Navigation.None;
        ControlLook look = button.Get<ControlLook>()!;
        card.StateChanged.Add(change =>
        {
            bool isChosen = change.State is SelectableState.Selected or SelectableState.Pressed;
            look.SetRank(isChosen ? Rank.Main : Rank.Other);
        });
    }
}

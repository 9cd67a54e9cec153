namespace Kr.UI;

/// <summary>
/// Joins a card with the one button that acts for all of it: keys and gamepad select the whole card, and its button becomes the main one
/// of the page.
/// </summary>
internal static class CardAction
{
    /// <param name="isHarmless">A button that destroys something never becomes the main one. Null where none does.</param>
    /// <returns>Shows anew how the button ranks, after what it does has changed.</returns>
    public static Action Join(KrUIButton card, KrUIButton button, Func<bool>? isHarmless = null)
    {
        button.Navigation = Navigation.None;
        ControlLook look = button.Get<ControlLook>()!;
        void ShowRank()
        {
            bool isChosen = card.State is SelectableState.Selected or SelectableState.Pressed;
            look.SetRank(isChosen && (isHarmless is null || isHarmless()) ? Rank.Main : Rank.Other);
        }
        card.StateChanged.Add(_ => ShowRank());
        return ShowRank;
    }
}

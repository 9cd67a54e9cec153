using Kr.Localization;

namespace Kr.Content.Missions;

/// <summary>What a crane brings its hook or load to: the player is told the way there in words that fit it.</summary>
internal sealed record Destination(KrText TurnText, KrText BothText, KrText OutText = KrText.Crane_out, KrText InText = KrText.Crane_in)
{
    /// <summary>Where the load belongs.</summary>
    public static readonly Destination Place = new(KrText.Crane_turn, KrText.Crane_both);

    /// <summary>The bed of a truck.</summary>
    public static readonly Destination Truck = Place with { TurnText = KrText.Hint_turnToTruck };

    /// <summary>Named where others stand beside it.</summary>
    private string piece = "";

    /// <summary>What the hook takes next.</summary>
    public static Destination Piece(string cargo) =>
        new(KrText.Crane_turnTo, KrText.Crane_bothTo) { piece = KrTextManager.GetTranslation(cargo) + " " };

    /// <summary>The same is said whichever way the crane has to move.</summary>
    public static Destination Of(KrText text) => new(text, text, text, text);

    /// <param name="side">Above 0 to the right.</param>
    public Word Turn(float side) => Name(Word.Named(TurnText, Word.TurnKey(side)));

    /// <summary>Turns, and brings the hook out or in at the same time.</summary>
    public Word Both(float side, string reach) => Name(Word.Named(BothText, Word.TurnKey(side), reach));

    /// <param name="missing">Metres that the hook has to come out, or in below 0.</param>
    public Word Reach(float missing, string key) => Word.Named(missing > 0 ? OutText : InText, key);

    private Word Name(Word word) => word with { Detail = piece + word.Detail };
}

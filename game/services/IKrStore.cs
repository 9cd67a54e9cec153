namespace Kr;

/// <summary>A store that sells packs of the game's money for real money. This version has none.</summary>
public interface IKrStore
{
    void Prepare() { }

    /// <summary>Answers with what it sells, or with an error.</summary>
    void RequestProducts(Action<KrStoreProduct[], string> answer) => answer([], "");

    void Purchase(string productIdentifier) { }
}

namespace Kr;

/// <summary>A store that sells packs of the game's money for real money. This version has none.</summary>
public interface IKrStore
{
    /// <summary>The player may buy here.</summary>
    bool CanMakePayments => false;

    void Prepare() { }

    /// <summary>Answers with what it sells, or with an error.</summary>
    void RequestProducts(Action<KrStoreProduct[], string> answer) => answer([], "");

    /// <summary>Answers with the product, whether it was bought, and an error.</summary>
    void Purchase(string productIdentifier, Action<string, bool, string> answer) => answer(productIdentifier, false, "");
}

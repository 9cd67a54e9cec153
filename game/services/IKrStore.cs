namespace Kr;

/// <summary>A store that sells packs of the game's money for real money. Without one nothing can be bought.</summary>
public interface IKrStore
{
    /// <summary>The player may buy here.</summary>
    bool CanMakePayments => false;

    /// <summary>What was paid and not yet handed over. The store keeps it until <see cref="Finish"/>, also when the game ends.</summary>
    IReadOnlyList<StorePurchase> Unfinished => [];

    void Prepare() { }

    /// <summary>What the store is set up to sell, known without asking it.</summary>
    IReadOnlyList<KrStoreProduct> ConfiguredProducts => [];

    /// <summary>Answers with what it sells, or with an error.</summary>
    void RequestProducts(IReadOnlyList<KrStoreProduct> wanted, Action<KrStoreProduct[], string> answer) => answer([], "");

    /// <summary>Of things that one can buy only once.</summary>
    bool Owns(string productIdentifier) => false;

    /// <summary>Answers whether it was bought; an error is empty when the player has only changed their mind.</summary>
    /// <param name="receiver">Is kept with the purchase.</param>
    void Purchase(string productIdentifier, string receiver, Action<bool, string> answer) => answer(false, "");

    /// <summary>The player has what was bought.</summary>
    void Finish(StorePurchase purchase) { }
}

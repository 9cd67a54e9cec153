/*
 * Keeps purchases as tab-separated lines in one file, which is read anew at each use, so that they
 * outlast the running game. Purchase asks in a window, adds a line and answers; Finish later takes
 * that line out. Both write the whole list again through Write.
 */
using Kr.Localization;
using Kr.UI;

namespace Kr;

/// <summary>A store for development builds: it asks, but nothing is paid. What was bought stands in a file until it is finished.</summary>
/// <param name="file">A purchase a line: number, product and receiver.</param>
internal sealed class TestStore(string file) : IKrStore
{
    public bool CanMakePayments => KrAdministration.DevelopmentBuild;

    /// <summary>Answers purchases with this error.</summary>
    public string Error { get; set; } = "";

    /// <summary>
    /// A missing file gives an empty list, and a line without exactly three parts is passed over.
    /// </summary>
    public IReadOnlyList<StorePurchase> Unfinished =>
    [
        .. from line in File.Exists(file) ? File.ReadAllLines(file) : []
        let parts = line.Split('\t')
        where parts.Length == 3
        select new StorePurchase(parts[0], parts[1], parts[2]),
    ];

    public IReadOnlyList<KrStoreProduct> ConfiguredProducts => [.. KrBilling.IAPPackages.Select(static pack => WithPrice(pack.Product))];

    public void RequestProducts(IReadOnlyList<KrStoreProduct> wanted, Action<KrStoreProduct[], string> answer) =>
        answer([.. wanted.Select(WithPrice)], "");

    public void Purchase(string productIdentifier, string receiver, Action<bool, string> answer)
    {
        if (Error.Length > 0) answer(false, Error);
        else
            KrUIWindowController.ShowConfirmWindow(KrText.store_testHeader.Translate(), Describe(productIdentifier), () =>
            {
                // Written before the answer, so a caller that then reads Unfinished already finds
                // the purchase.
                Write([.. Unfinished, new StorePurchase(Guid.NewGuid().ToString("N"), productIdentifier, receiver)]);
                answer(true, "");
            }, () => answer(false, ""));
    }

    private static string Describe(string product)
    {
        InAppPurchasePackage? pack = KrBilling.IAPPackages.Find(pack => pack.Product.Identifier == product);
        return pack is null ? KrText.store_testText.Translate() : $"<b>{pack.Name.Translate()}</b>\n{KrText.store_testText.Translate()}";
    }

    /// <summary>
    /// Records compare by value, so a purchase read earlier still matches its line in the file.
    /// </summary>
    public void Finish(StorePurchase purchase) => Write([.. Unfinished.Where(open => open != purchase)]);

    private static KrStoreProduct WithPrice(KrStoreProduct product) =>
        new(product.Identifier, product.Title, product.IsConsumable) { LocalizedPrice = KrText.store_testPrice.Translate() };

    private void Write(StorePurchase[] purchases) => DurableFile.Write(file, stream =>
    {
        // Disposing the writer flushes the text but leaves the stream open for DurableFile.Write,
        // which handed it over.
        using var writer = new StreamWriter(stream, leaveOpen: true);
        foreach (StorePurchase purchase in purchases) writer.WriteLine($"{purchase.Number}\t{purchase.Product}\t{purchase.Receiver}");
    });
}

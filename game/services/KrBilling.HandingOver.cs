using Kr.Events;
using Kr.Persistence;

namespace Kr;

// A purchase reaches its company exactly once, whenever the game ends: its number is saved together with the money, and the store keeps it
// open until a saved game with that number has been read again.
public static partial class KrBilling
{
    /// <summary>Numbers of purchases that the company has got and the store still keeps open.</summary>
    private const string LedgerFile = "Purchases.txt";

    private static string Receiver => KrProfileManager.ActiveSlot.ToString();

    /// <summary>What the pack is worth now, with a promotion if there is one.</summary>
    public static int MoneyOf(InAppPurchasePackage pack) => KrFirebase.IAPExtraCoinsEnabled
        ? KrMoney.Round(pack.MoneyValue * (1 + KrFirebase.IAPExtraCoinsPercent)) : pack.MoneyValue;

    /// <summary>Whatever was paid when the game last ended is handed over now.</summary>
    private static void OnGameStarted(KrGameStartedArgs args)
    {
        if (!args.gameStarted || KrProfileManager.ActiveFiles is not { } files) return;
        string[] saved = ReadLedger(files);
        StorePurchase[] finished = [.. Store.Unfinished.Where(purchase => saved.Contains(purchase.Number))];
        foreach (StorePurchase purchase in finished) Store.Finish(purchase);
        HandOver();
    }

    private static void HandOver()
    {
        if (KrProfileManager.ActiveFiles is not { } files) return;
        StorePurchase[] open = [.. Store.Unfinished.Where(static purchase => purchase.Receiver == Receiver)];
        string[] known = ReadLedger(files);
        List<string> numbers = [.. open.Select(static purchase => purchase.Number).Where(number => known.Contains(number))];
        bool isNew = false;
        foreach (StorePurchase purchase in open.Where(purchase => !known.Contains(purchase.Number)))
        {
            if (IAPPackages.Find(pack => pack.Product.Identifier == purchase.Product) is not { Product.IsConsumable: true } pack) continue;
            Pay(pack);
            numbers.Add(purchase.Number); // not those that were passed over: the store must keep them
            isNew = true;
        }
        if (!isNew) return;
        files.Write(LedgerFile, stream => stream.Write(System.Text.Encoding.UTF8.GetBytes(string.Join('\n', numbers))));
        KrAdministration.Instance.SaveProfile(requestCloudSync: true, immediately: false);
    }

    private static void Pay(InAppPurchasePackage pack)
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        profile.AdjustPlayerMoney(MoneyOf(pack));
        KrFirebase.IAPExtraCoinsEnabled = false;
        profile.AdjustPlayerExperience(pack.XpValue);
        profile.Data.CurrentSheet.Add(TransactionCategory.OneTimeRevenue, TransactionItem.InAppPurchase, pack.MoneyValue);
    }

    private static string[] ReadLedger(KrSlotFiles files)
    {
        using Stream? stream = files.OpenRead(LedgerFile);
        if (stream is null) return [];
        using var reader = new StreamReader(stream);
        return reader.ReadToEnd().Split('\n');
    }
}

using Kr.Localization;
using Kr.UI;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenInAppPurchaseSelection>(ScreenType.BankInAppPurchase,
    above: ScreenType.BankSelection)]

namespace Kr.UI;

/// <summary>Packs of the game's money that the store of this platform sells.</summary>
public sealed class KrUICompanyScreenInAppPurchaseSelection : KrUIScreen
{
    private const int Columns = 3;
    private const float Gap = 24;
    private const float PictureSize = 120;

    private static KrUICompanyScreenInAppPurchaseSelection? listening;

    private readonly List<PackCard> cards = [];
    private PageFrame frame = null!;

    private sealed record PackCard(KrUIButton Card, Text Name, Text Info, Text Money, Text Experience, KrUIButton Buy);

    /// <summary>The game is left: whatever the store still answers is nobody's any more.</summary>
    public static void ResetBilling()
    {
        if (listening) listening.Listen(false);
    }

    public override void InitScreen()
    {
        frame = PageFrame.BesideRooms(this, KrText.bank_coins);
        Area[] columns = frame.Place.Columns(Columns, Gap);
        float height = (frame.Place.Height - Gap) / 2;
        for (int i = 0; i < KrBilling.iapCoinValues.Length; i++)
        {
            float y = frame.Place.Y + i / Columns * (height + Gap);
            cards.Add(BuildCard(columns[i % Columns] with { Y = y, Height = height }, i));
        }
        NavigationStartElement = cards[0].Card;
    }

    private PackCard BuildCard(Area place, int index)
    {
        Image plate = frame.Kit.Plate(place, Palette.Ground, name: $"Pack {index + 1}");
        KrUIButton card = frame.Kit.Pressable<KrUIButton>(plate, () => Buy(index));
        Kit kit = frame.Kit.In(plate, place);
        Area inside = place.Inset(28, 24);
        KrUIButton buy = kit.Button<KrUIButton>(inside.CutBottom(Kit.ButtonHeight, 12), "", () => Buy(index));
        CardAction.Join(card, buy);
        Text name = kit.Label(inside.CutTop(46, 8), "", Lettering.Heading, Palette.Text);
        Text info = kit.Paragraph(inside.CutTop(72, 16), "", Lettering.Small, Palette.SoftText);
        Image picture = kit.Picture(null, inside.CutRight(PictureSize, 12) with { Height = PictureSize });
        picture.Show(Pictures.Find(KrBilling.IAPPackages[index].ProductSpritePath));
        picture.IsPointerTarget = false;
        Text money = kit.Fact(inside.X, inside.Y + 24, "x50_Icons_Money", "", Palette.Yellow, room: inside.Width);
        Text experience = kit.Fact(inside.X, inside.Y + 76, "x640_RatingStars", "", Palette.Green, room: inside.Width);
        return new PackCard(card, name, info, money, experience, buy);
    }

    public override void OpenScreen()
    {
        Listen(true);
        base.OpenScreen();
        KrBilling.RequestBillingProducts();
    }

    public override void CloseScreen()
    {
        Listen(false);
        base.CloseScreen();
    }

    private void Listen(bool enable)
    {
        KrEvents.InAppProductsReceived -= OnProducts;
        KrEvents.InAppTransactionFinished -= OnTransaction;
        listening = enable ? this : null;
        if (!enable) return;
        KrEvents.InAppProductsReceived += OnProducts;
        KrEvents.InAppTransactionFinished += OnTransaction;
    }

    public override void FillScreen()
    {
        frame.ShowKeys(("A", KrText.cargo_buy));
        for (int i = 0; i < cards.Count; i++)
        {
            InAppPurchasePackage pack = KrBilling.IAPPackages[i];
            cards[i].Name.Content = pack.Name.Translate();
            cards[i].Info.Content = pack.Description.Translate();
            cards[i].Money.Content = MoneyText.Plain(KrBilling.MoneyOf(pack));
            cards[i].Experience.Content = KrText.missions_experience.Translate(pack.XpValue);
            cards[i].Buy.textLabel!.Content = pack.ReceivedStoreData ? pack.Product.LocalizedPrice : KrText.coins_noPrice.Translate();
            cards[i].Buy.SetEnabled(pack.ReceivedStoreData, keepFunctionalityActive: true);
        }
    }

    private void OnProducts(KrInAppProductsReceivedArgs args)
    {
        if (args.error.Length > 0 || args.products.Length == 0)
        {
            KrUIWindowController.ShowConfirmWindow(KrText.coins_noShop, KrText.coins_noShopInfo, null);
            return;
        }
        foreach (KrStoreProduct product in args.products)
            KrBilling.IAPPackages.Find(pack => pack.Product.Identifier == product.Identifier)?.UpdateProductData(product, fromStore: true);
        FillScreen();
    }

    private static void Buy(int index)
    {
        InAppPurchasePackage pack = KrBilling.IAPPackages[index];
        if (!KrBilling.CanMakePayments) KrUIWindowController.ShowConfirmWindow(KrText.coins_notAllowed, KrText.coins_notAllowedInfo, null);
        else if (pack.ReceivedStoreData) KrBilling.BuyItem(pack.Product);
    }

    /// <summary>The company has its money by now.</summary>
    private void OnTransaction(KrInAppTransactionDidFinishArgs args) => FillScreen();
}

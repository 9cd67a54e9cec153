namespace Kr.UI;

/// <summary>The company's money in the head of a page. It leads to the bank.</summary>
internal static class MoneyDisplay
{
    private const float Width = 268;

    public static KrUIPlayerInfo Build(Kit kit, Area page)
    {
        Area place = new(page.Right - Width, page.Y - 6, Width + 16, Kit.ButtonHeight);
        Image plate = kit.Plate(place, Color.Clear, name: "Money");
        KrUIButton button = kit.Pressable<KrUIButton>(plate);
        KrUIText sum = kit.In(plate, place).Money<KrUIText>(page, "");
        sum.BoldColors = true;
        return plate.Object.Add<KrUIPlayerInfo>(info =>
        {
            info.labelMoney = sum;
            info.buttonOpenBank = button;
        });
    }
}

/*
 * Checks how money is written, how colours are compared and which picture belongs to which thing,
 * by calling static helpers without any interface set up. The language is static state that
 * outlives a test, so the constructor clears it; xUnit builds a new instance for every case, data
 * rows included. The test that sets a language clears it again itself.
 */
using Kr;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIHelper;

namespace Game.Tests;

public sealed class UiHelperTests
{
    public UiHelperTests() => KrTextManager.currentLanguage = null;

    [Theory]
    [InlineData(1234567, KrColorFormat.Disabled, false, true, "1.234.567 ₵r")]
    [InlineData(0, KrColorFormat.Auto, false, true, "0 ₵r")]
    [InlineData(-2500, KrColorFormat.Auto, true, true, "<color=#FE5036FF>2.500 ₵r</color>")]
    [InlineData(-2500, KrColorFormat.Disabled, false, true, "-2.500 ₵r")]
    [InlineData(1000, KrColorFormat.Negative, false, false, "<color=#FE5036FF>1.000 </color>")]
    [InlineData(1000, KrColorFormat.Auto, false, true, "<color=#009640FF>1.000 ₵r</color>")]
    [InlineData(int.MinValue, KrColorFormat.Disabled, true, true, "2.147.483.648 ₵r")]
    public void Money_reads_the_same_on_every_computer(int value, KrColorFormat color, bool unsigned, bool symbol, string expected) =>
        Assert.Equal(expected, GetMoneyString(value, color, unsigned, symbol));

    [Theory]
    [InlineData("en", "5,400,000 ₵r")]
    [InlineData("de", "5.400.000 ₵r")]
    [InlineData("fr", "5\u00A0400\u00A0000 ₵r")]
    public void Money_is_written_as_the_player_writes_numbers(string language, string expected)
    {
        KrTextManager.currentLanguage = new KrLanguage(language);
        string written = GetMoneyString(5_400_000, KrColorFormat.Disabled, unsigned: true, showCurrencySymbol: true);
        // Cleared before the assertion, because a failing assertion throws and would leave the
        // language set for other tests.
        KrTextManager.currentLanguage = null;
        Assert.Equal(expected, written);
    }

    [Theory]
    [InlineData(300, "300 ₵r")]
    [InlineData(301, "<color=#FE5036FF>301 ₵r</color>")]
    public void Only_a_price_that_the_company_cannot_pay_is_red(int price, string expected)
    {
        KrProfileManager.Init();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        // AdjustPlayerMoney takes a difference, so the present balance is subtracted to arrive at
        // 300 whatever the profile held. 300 can then just be paid and 301 cannot.
        KrProfileManager.ActiveProfile.AdjustPlayerMoney(300 - KrProfileManager.ActiveProfile.PlayerMoney);
        Assert.Equal(expected, MoneyText.Asked(price));
    }

    [Fact]
    public void Colours_can_be_compared_without_their_clearness()
    {
        Assert.True(CompareColor(COLOR_WHITE, COLOR_WHITE_10, checkAlpha: false));
        Assert.False(CompareColor(COLOR_WHITE, COLOR_WHITE_10, checkAlpha: true));
        Assert.False(CompareColor(COLOR_WHITE, COLOR_BLACK, checkAlpha: false));
    }

    [Fact]
    public void Every_name_of_the_sprite_list_has_a_picture()
    {
        foreach (KrSprite sprite in Enum.GetValues<KrSprite>())
            Assert.True(sprite == KrSprite.None || KrUIManager.GetIcon(sprite) is not null, $"{sprite}");
        // -1 and 486 lie just outside the numbers in use and must give null instead of throwing.
        // The last check ties one name to its number, so names that shift against their pictures
        // are noticed.
        Assert.Null(KrUIManager.GetIcon(-1));
        Assert.Null(KrUIManager.GetIcon(486));
        Assert.Equal(485, (int)KrSprite.x75_MovementComponent_Arrow);
    }

    [Fact]
    public void Pictures_are_found_by_what_they_show()
    {
        // The log is recorded from here on to tell a match from a fallback: the excavator is found
        // silently, while the debug car gets a tractor's picture and exactly one message.
        using var log = new RecordedLog();
        Assert.Equal(KrSprite.x128_Ostrin_E49_Excavator, KrUIManager.GetMachineThumb(KrMachine.MachineID.Ostrin_E49_Excavator));
        Assert.Empty(log.Messages);
        Assert.Equal(KrSprite.x128_DROVIK_VX_Tractor, KrUIManager.GetMachineThumb(KrMachine.MachineID.KR_DebugCar));
        Assert.Single(log.Messages);
        // From here on several inputs have no picture of their own: "Wood_02" shares that of
        // "Wood_01", an empty name gives the filter icon, and two categories joined by a flag give
        // the icon for none.
        Assert.Equal(KrSprite.x64_Wood_01, KrUIManager.GetCargoThumb("Wood_02"));
        Assert.Equal(KrSprite.x50_Icons_FilterAll, KrUIManager.GetCargoThumb(""));
        Assert.Equal(KrSprite.x50_Icons_Camera, KrUIManager.GetCameraThumb(KrText.CameraTargetVehicleHall, largeIcon: true));
        Assert.Equal(KrSprite.x162_CameraTargetInterior, KrUIManager.GetCameraThumb(KrText.CameraTarget_DriverSeat, largeIcon: true));
        Assert.Equal(KrSprite.x100_Icons_None, KrUIManager.GetMachineCategoryThumb(KrMachineCategory.Hook | KrMachineCategory.Excavator));
        Assert.Equal(KrSprite.x100_Icons_Lock, KrUIManager.GetLocationThumb(KrLocationType.CheckPoint));
    }
}

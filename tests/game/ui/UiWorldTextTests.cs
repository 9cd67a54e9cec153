/*
 * Puts signs up on a street and checks that a group letters them in one common size and that a
 * sign follows the state of its parent object.
 */
using System.Numerics;
using Kr.Engine;
using Kr.UI;

namespace Game.Tests;

public sealed class UiWorldTextTests : UiFixture
{
    private readonly SceneObject street;

    public UiWorldTextTests() => street = new("Street");

    private KrUIWorldText Sign(string text, float width = 2)
    {
        KrUIWorldText sign = KrUIWorldText.PutUp(street, text, default, 0, new(width, 0.5f), Color.White, new(0, 0, 0));
        sign.Content = text;
        return sign;
    }

    [Fact]
    public void Signs_of_a_group_are_lettered_in_the_size_at_which_the_longest_text_fits()
    {
        KrUIWorldText[] signs = [Sign("Hill"), Sign("Digging field of the company"), Sign("Gate")];
        street.Add<KrUIWorldTextGroup>(group => group.texts = signs);
        Frames(4);
        Assert.All(signs, static sign => Assert.False(sign.IsAutoSized || sign.IsCutOff));
        Assert.Single(signs.Select(static sign => sign.FittedSize).Distinct());
        float before = signs[0].FittedSize;
        // Shortening the longest text must enlarge the other signs too: the common size is worked
        // out anew, not only reduced.
        signs[1].Content = "Field";
        Frames(4);
        Assert.True(signs[0].FittedSize > before * 1.5f);
    }

    [Fact]
    public void A_sheet_goes_with_its_board()
    {
        KrUIWorldText sign = Sign("Hill");
        street.SetActive(false);
        Assert.False(sign.IsActiveAndEnabled);
        street.SetActive(true);
        Assert.True(sign.IsActiveAndEnabled);
        street.Destroy();
        Frames(2);
        // The variable still holds the reference, so == has to treat a destroyed component as
        // null.
        Assert.True(sign == null);
    }
}

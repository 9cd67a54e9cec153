/*
 * Checks which look a medal has on a given day, and that finding one pays once and frees its
 * object for another place. The constructor gives the location manager two places and four
 * templates, and the tests ask the manager for templates and medals. The second test follows one
 * medal from its place through discovery and its effect to its next use.
 */
using System.Numerics;
using Kr;
using Kr.Engine;

namespace Game.Tests;

public sealed class CollectibleTests : LocationFixture
{
    private static readonly Template plain = MedalLike("plain"), egg = MedalLike("egg"), pumpkin = MedalLike("pumpkin"),
        bauble = MedalLike("bauble");

    public CollectibleTests()
    {
        Locations.collectibles = [new(new(500, 12, 500)), new(new(700, 12, 500))];
        Locations.collectibleNormal = plain;
        Locations.collectibleEaster = egg;
        Locations.collectibleHalloween = pumpkin;
        Locations.collectibleChristmas = bauble;
    }

    /// <summary>
    /// The name becomes the template's path, by which the dates test tells the looks apart. The
    /// explosion curve ends at 4.
    /// </summary>
    private static Template MedalLike(string name) => new(name, static () =>
    {
        var medal = new SceneObject("medal");
        medal.Add<SphereCollider>();
        var look = new SceneObject("look", medal);
        medal.Add<KrCollectibleItem>(item =>
        {
            item.meshRef = look.Transform;
            item.explosionSize = Curve.Lines((0, 1), (4, 2));
        });
        return medal;
    });

    /// <summary>
    /// The days stand on both sides of each change. Christmas runs over the turn of the year: 20
    /// December and 6 January both give the bauble.
    /// </summary>
    [Theory]
    [InlineData("03-26", "plain")]
    [InlineData("03-27", "egg")]
    [InlineData("04-21", "egg")]
    [InlineData("04-22", "plain")]
    [InlineData("10-25", "plain")]
    [InlineData("10-26", "pumpkin")]
    [InlineData("11-05", "pumpkin")]
    [InlineData("12-20", "bauble")]
    [InlineData("01-06", "bauble")]
    [InlineData("01-07", "plain")]
    public void Feasts_change_what_a_medal_looks_like(string day, string look) =>
        Assert.Equal(look, Locations.GetSeasonalTemplate(DateTime.Parse($"2027-{day}"))!.Path);

    [Fact]
    public void A_medal_pays_once_and_its_object_is_used_again()
    {
        // The manager's starting values have to be set before a medal is asked for.
        Locations.StartRoutine(Locations.SetInitialValues());
        int money = Profile.PlayerMoney;
        KrCollectibleItem medal = Locations.GetCollectibleItem(Locations.collectibles[1], 1);

        medal.OnDiscoverCollectible();
        // The second discovery must add nothing, so the player gains 1000 and not 2000.
        medal.OnDiscoverCollectible();
        Assert.Equal(money + 1000, Profile.PlayerMoney);
        Assert.Equal([false, true], Locations.GetCollectibleData());
        Assert.False(medal.IsActive);

        // 4.5 seconds in frames, a little more than the explosion curve's 4. The medal counts as
        // found at once, but its object is switched off only after the effect.
        Frames((int)(4.5f / Clock.Step));
        Assert.False(medal.IsActiveAndEnabled);
        // Asking for the other place returns the same object, moved to x = 500.
        Assert.Same(medal, Locations.GetCollectibleItem(Locations.collectibles[0], 0));
        Assert.Equal(500, medal.Transform.Position.X);
    }
}

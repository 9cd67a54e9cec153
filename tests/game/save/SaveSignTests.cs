/*
 * Hangs a sign that shows the company name in capitals and checks its text before and after a
 * profile is active. A company without a name is shown under the player's name.
 */
using Kr.Engine;
using Kr.Events;
using Kr.Persistence;
using Kr.UI;

namespace Game.Tests;

public sealed class SaveSignTests : SaveFixture
{
    [Fact]
    public void A_sign_bears_the_name_of_the_company_that_plays_now()
    {
        GameLoop.Reset();
        var wall = new SceneObject("Wall");
        KrUIWorldText sign = KrUIWorldText.PutUp(wall, "Company", default, 0, new(2, 0.5f), Color.White, new(0, 0, 0));
        wall.Add<KrUIWorldPlayerDataNames>(w =>
        {
            w.sdfText = sign;
            w.targetName = KrUIWorldPlayerDataNames.TargetName.CompanyName;
            w.toCaps = true;
        });
        Assert.Equal("NO ACTIVE PROFILE", sign.Content);
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        foreach (var (company, player, expected) in new[] { ("Tarrow", "Ann", "TARROW"), ("", "Ben", "BEN") })
        {
            Profile.companyName = company;
            Profile.profileName = player;
            // The names are set first, since the sign is expected to show them once the game has
            // started.
            KrEvents.GameStarted.Fire(this, new(true));
            Assert.Equal(expected, sign.Content);
        }
    }
}

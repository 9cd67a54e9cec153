using Kr.UI;

namespace Game.Tests;

public sealed class HudMinimapTests : UiFixture
{
    [Fact]
    public void A_map_put_away_before_the_hud_first_appears_stays_away()
    {
        KrUIHUDController hud = KrUIHUDController.Instance!;
        hud.minimap.ToggleMinimap(); // the machine that the player left was at work
        hud.EnableController(true);
        Frames();
        Assert.Equal(0, hud.minimap.cGroup.Alpha);
        hud.minimap.ToggleMinimap();
        Assert.Equal(1, hud.minimap.cGroup.Alpha);
    }
}

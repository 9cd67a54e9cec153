/*
 * Builds the advertising pillar alone, without a world, and has ModelCheck look for overlapping
 * colours and faces turned inwards.
 */
using Kr.Content.Modelling;
using Kr.Content.World;

namespace Content.Tests;

public class PillarTests
{
    [Fact]
    public void What_is_printed_on_posters_neither_flickers_nor_faces_the_pillar()
    {
        var model = new Model("Pillar");
        RoadThings.Pillar(model.Add("Pillar").Form);

        Assert.Empty(ModelCheck.TwoColoured(model));
        Assert.Empty(ModelCheck.InsideOut(model));
    }
}

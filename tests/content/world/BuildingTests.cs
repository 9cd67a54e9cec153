using Kr.Content.Modelling;
using Kr.Content.World.Buildings;

namespace Content.Tests;

public sealed class BuildingTests
{
    /// <summary>A hall 30 m wide and 14 m deep has gates 6 m to the left and right of its middle.</summary>
    [Theory]
    [InlineData(-6, 3, false)]
    [InlineData(6, 3, false)]
    [InlineData(0, 3, true)]
    [InlineData(-14, 3, true)]
    [InlineData(14, 3, true)]
    [InlineData(-6, -3, true)]
    public void One_drives_through_open_gates_and_bumps_into_what_is_beside_and_behind_the_rooms(double x, double z, bool isSolid)
    {
        Building hall = Styles.Warehouse(1, 30, 14) with { Frontage = Frontage.Gates, OpenRooms = (7, 5), Roof = Roof.Eaves };
        var form = new Form(coarse: true);
        hall.Build(form);

        Assert.Equal(isSolid, form.Solids.Exists(IsOverPlace));

        bool IsOverPlace(SolidBox box) => Math.Abs(box.Middle.X - x) < box.Size.X / 2 && Math.Abs(box.Middle.Z - z) < box.Size.Z / 2
            && box.Middle.Y - box.Size.Y / 2 < 1;
    }
}

using Kr.Engine;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Groundwork.Benchmarks;

/// <summary>Opening a page of the company's menu, with its first frame: to the fleet's and back in turn.</summary>
internal sealed class OfficePages : Benchmark
{
    private readonly GameFrame game = new();
    private ScreenType next = ScreenType.Motorpool;

    public override string Name => "page";

    public override bool IsAlone => true;

    public override int Samples => 200;

    public override void SetUp()
    {
        game.SetUp();
        Buttons.Release(KeyCode.W);
        Buttons.Release(KeyCode.D);
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, ScreenType.CompanySelection);
    }

    protected override void Run()
    {
        KrUIManager.CompanyMenu.ShowScreen(next);
        next = next == ScreenType.Motorpool ? ScreenType.CompanySelection : ScreenType.Motorpool;
        Frame(1f / 60);
    }
}

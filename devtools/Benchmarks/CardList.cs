using Kr;
using Kr.Engine;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Groundwork.Benchmarks;

/// <summary>A frame in which the cards of a full warehouse move on by a part of a card, to the last one and back.</summary>
internal sealed class CardList : Benchmark
{
    private const float Step = 90;

    /// <summary>Cards that are in sight at the end of the list.</summary>
    private const int InSight = 4;

    private readonly GameFrame game = new();
    private KrUIRecyclingScroller list = null!;
    private float way = Step;

    public override string Name => "scrolling";

    public override bool IsAlone => true;

    public override int Samples => 600;

    public override void SetUp()
    {
        game.SetUp();
        Buttons.Release(KeyCode.W);
        Buttons.Release(KeyCode.D);
        foreach (KrCargoObject.CargoData cargo in KrCargoManager.Instance.CargoData) KrCargoManager.Instance.AddCargoToStorage(cargo.id, 7);
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, ScreenType.Warehouse);
        list = KrUIManager.CompanyMenu.CurrentScreen!.Object.GetInChildren<KrUIRecyclingScroller>()!;
        for (int i = 0; i < 1200; i++) Run(); // each card has been seen once
    }

    protected override void Run()
    {
        if (list.ScrollPosition == 0) way = Step;
        else if (list.StartDataIndex >= list.NumberOfCells - InSight) way = -Step;
        list.ScrollPosition += way;
        Frame(1f / 60);
    }
}

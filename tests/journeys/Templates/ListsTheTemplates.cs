using System.Text;
using Kr.Content;
using Kr.Content.Machines;
using Kr.Content.Missions;
using Kr.Engine;
using Kr.Mission;

namespace Journeys;

/// <summary>
/// Makes every machine and every mission, and writes what the content has set on them to out/templates.txt. The same content gives the same
/// bytes: run it before and after a change that must not alter any, and compare.
/// </summary>
public sealed class ListsTheTemplates : Journey
{
    public override bool IsLong => true;

    protected override bool IsSeen => false;

    protected override void Begin()
    {
        AllModels.Register();
        AllMachines.Register();
        AllMissions.Set(new KrMissionManager());
    }

    protected override void Play()
    {
        var text = new StringBuilder();
        foreach (string path in Resources.List<Template>("KrVehicles/").Concat(Resources.List<Template>("Missions/")))
        {
            SceneObject made = Resources.Create(path)!;
            text.Append("== ").Append(path).Append('\n');
            new TemplateText(text, made).Write();
            made.DestroyNow();
        }
        SaveFile("templates.txt", Encoding.UTF8.GetBytes(text.ToString()));
    }
}

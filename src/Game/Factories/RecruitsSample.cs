using Vellumbra.Figures;

namespace Vellumbra.Factories;

/// <summary>New heroes as their jobs dress them, and every creep below them: what chance and the tables make of the art.</summary>
internal sealed class RecruitsSample : ISample
{
    private const int InRow = 5;

    public string Name => "recruits";

    public void Show(Engine engine)
    {
        var managers = new SceneObject("Managers");
        managers.Add<ObjectPoolManager>();
        managers.Add<PrefabFactory>();
        managers.Add<UnitFactory>();
        GameStats.Configuration = AssetBundleManager.GetDownloadedAssetBundle("configuration").Read<StatConfiguration>("StatConfiguration");
        var field = new SceneObject(Name) { LocalPosition = engine.Camera.Position - new Vector2(10, 17.8f) };
        var jobs = AssetBundleManager.GetDownloadedAssetBundle("job_definitions").ReadAll<JobTypeDefinition>();
        var shown = 0;
        for (; shown < InRow * 4; shown++)
        {
            var job = jobs[shown % jobs.Count];
            var body = PrefabFactory.Instance.GetGamePrefab(job.PrefabName)!;
            Place(CharacterAppearanceBuilder.Build(body, RandomGenerator.GetRandomBodyParts(), job.DefaultEquipment, "Default"));
        }

        foreach (var creep in UnitFactory.Instance.CreepModels)
        {
            Place(UnitBodyBuilder.Build(UnitFactory.Build(creep), "Default"));
            shown++;
        }

        // Without its unit: nobody fights here.
        void Place(SceneObject unit)
        {
            var figure = unit.GetBelow<Figure>(alsoInactive: true)!.Object;
            figure.SetParent(field, false);
            figure.LocalPosition = new Vector2(2 + (shown % InRow * 4), 29 - (shown / InRow * 5));
            figure.Active = true;
        }
    }
}

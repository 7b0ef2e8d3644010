namespace Vellumbra.Heroes.Jobs;

/// <summary>A job as a tile: its picture, its tier in stars, and how far a hero has come in it or what it asks for.</summary>
public sealed class JobIconScript : Component
{
    private static readonly Colour Current = Colour.Parse("EFA21B");
    private static readonly Colour Held = new(0.5f, 0.5f, 0.5f);
    private static readonly Colour New = Colour.Parse("000000");

    private Action<JobViewModel>? click;

    public Sprite ShroudSprite { get; set; }

    public Sprite IconSprite { get; set; }

    public Label NameLabel { get; set; }

    public Label? LevelLabel { get; set; }

    /// <summary>Over a job that asks for more than other jobs: a press tells what.</summary>
    public Sprite? LockSprite { get; set; }

    public Grid StarGrid { get; set; }

    public Template StarPrefab { get; set; }

    public JobViewModel? Job { get; private set; }

    /// <param name="job">The job.</param>
    /// <param name="onClick">What a press does.</param>
    /// <param name="jobLevel">The hero's, or the one to be reached; 0 for a job that the hero has never had.</param>
    public void Set(JobViewModel job, Action<JobViewModel>? onClick, int jobLevel)
    {
        Set(job);
        click = onClick;
        Get<Button>()!.TakesPresses = click != null;
        ShroudSprite.Colour = jobLevel == 0 ? New : Held;
        LevelLabel?.Text = jobLevel > 0 ? $"Level {jobLevel}"
            : job.JobUnlockRequirements is { Count: > 0 } jobs ? $"Requires{string.Join(',', jobs.Select(Requirement))}"
            : job.JobUnlockRequirement ?? "Open to all";
    }

    /// <summary>Only the job itself.</summary>
    public void Set(JobViewModel job)
    {
        (Job, click) = (job, null);
        IconSprite.Picture = job.Icon;
        NameLabel.Text = job.Name;
        LevelLabel?.Text = "";
        LockSprite?.Object.Active = !HeroFactory.Instance.IsReleased(job.Id);
        UiUtils.ShowStars(StarGrid, StarPrefab, job.StarRating);
    }

    /// <summary>Marks the hero's present job.</summary>
    public void SetHighlighted(bool highlighted)
    {
        if (highlighted)
        {
            ShroudSprite.Colour = Current;
        }
    }

    public void IconClicked() => click?.Invoke(Job!);

    private static string Requirement(KeyValuePair<int, int> required) =>
        $"\n{HeroFactory.Instance.JobDefinitions.Single(job => job.Id == required.Key).Name} Lv {required.Value}";
}

using System.Collections.Concurrent;

namespace Vellumbra.Server;

/// <summary>Keeps what the server has answered. Two who ask for the same at once share one request; other requests don't wait for it.</summary>
public sealed class KnownAnswers
{
    private readonly ConcurrentDictionary<string, Lazy<object?>> answers = new();

    /// <summary>The answer known under the key, or a new one, which is kept unless it is none.</summary>
    public T? Get<T>(string key, Func<T?> fetch) where T : class
    {
        var asking = answers.GetOrAdd(key, _ => new(fetch));
        object? answer = null;
        try
        {
            return (T?)(answer = asking.Value);
        }
        finally
        {
            if (answer == null)
            {
                answers.TryRemove(KeyValuePair.Create(key, asking));
            }
        }
    }

    /// <summary>The answer, if there is one already.</summary>
    public T? Find<T>(string key) where T : class => answers.TryGetValue(key, out var known) && known.IsValueCreated ? (T?)known.Value : null;

    public void Forget(string key) => answers.TryRemove(key, out _);
}

/*
 * Checks how StartOptions.Read completes a server address or refuses it with advice.
 */
namespace Vellumbra.Desktop.Tests;

public sealed class StartOptionsTests
{
    /// <summary>
    /// A missing scheme becomes http and a missing path becomes /prod, while a complete address
    /// stays as it is.
    /// </summary>
    [Theory]
    [InlineData("https://games.example/prod", "https://games.example/prod")]
    [InlineData("http://127.0.0.1:5080", "http://127.0.0.1:5080/prod")]
    [InlineData("localhost:5080/prod", "http://localhost:5080/prod")]
    public void A_server_is_found_even_if_its_address_lacks_an_end(string given, string address) =>
        Assert.Equal(address, StartOptions.Read(["--server", given]).Server);

    /// <summary>
    /// Plain http to another machine is answered with a tunnel command that keeps the given port,
    /// 5081, or falls back to 5080. An option's name after --server doesn't count as its value.
    /// </summary>
    [Theory]
    [InlineData("http://192.168.1.5:5081/prod", "ssh -L 5080:127.0.0.1:5081 NAME@192.168.1.5")]
    [InlineData("192.168.1.5", "ssh -L 5080:127.0.0.1:5080 NAME@192.168.1.5")]
    [InlineData("http//127.0.0.1:5080", "is no address")]
    [InlineData("--size", "--server lacks its value")]
    public void Who_can_not_reach_a_server_so_reads_what_to_do(string given, string advice) =>
        Assert.Contains(advice, Assert.Throws<UserException>(() => StartOptions.Read(["--server", given])).Message);
}

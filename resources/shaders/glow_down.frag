in vec2 uv;
out vec4 pixel;
uniform sampler2D _From;  // black

void main() {
  vec2 step = 1.0 / vec2(textureSize(_From, 0));
  pixel = 0.25 * (texture(_From, uv + step * vec2(-1, -1)) + texture(_From, uv + step * vec2(1, -1)) +
                  texture(_From, uv + step * vec2(-1, 1)) + texture(_From, uv + step * vec2(1, 1)));
}
